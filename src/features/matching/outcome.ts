import type { Answer } from '@/common/api/reply'
import { tellFailure } from '@/common/api/success'
import { showToast } from '@/platform/messages'

/**
 * Whether a change to the request has been made. When its answer is lost or a refusal, `look` asks the service how the
 * request stands. If it was not made, the person is told why.
 */
export async function hasComeAbout(answer: Answer, look: () => Promise<boolean>) {
  if (answer && answer.code === 1) return true
  if (answer) showToast(answer.msg)
  const isSo = await look()
  if (!isSo && answer === null) tellFailure(answer)
  return isSo
}
