import type { Answer } from '@/common/api/reply'
import { readAs, type Shape } from '@/common/api/shape'

/** A success without a list has none; of whatever else comes without one nobody knows. */
export async function readPackages<const Package extends Shape>(answer: Promise<Answer>, shape: Package) {
  const reply = await answer
  if (Array.isArray(reply?.data)) return readAs([shape], reply.data)
  if (reply?.code === 1) return []
}
