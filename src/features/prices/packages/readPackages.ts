import type { Answer } from '@/common/api/reply'
import { readAs, type Shape } from '@/common/api/shape'

/** The packages of a reply: none if a success has no list, undefined if they did not come. */
export async function readPackages<const Package extends Shape>(answer: Promise<Answer>, shape: Package) {
  const reply = await answer
  if (Array.isArray(reply?.data)) return readAs([shape], reply.data)
  if (reply?.code === 1) return []
}
