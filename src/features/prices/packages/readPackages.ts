import type { Answer } from '@/common/api/reply'
import { readAs, type Shape } from '@/common/api/shape'

/** A success without a list has none; without an answer nobody knows. */
export async function readPackages<const Package extends Shape>(answer: Promise<Answer>, shape: Package) {
  const reply = await answer
  if (reply) return Array.isArray(reply.data) ? readAs([shape], reply.data) : []
}
