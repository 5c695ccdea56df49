import { type Answer, inShape } from '@/common/api/reply'
import type { Shape } from '@/common/api/shape'

/** The packages of a reply: none if a success has no list, undefined if they did not come. */
export async function readPackages<const Package extends Shape>(answer: Promise<Answer>, shape: Package) {
  const reply = await answer
  return inShape(reply, [shape])?.data ?? (reply?.code === 1 ? [] : undefined)
}
