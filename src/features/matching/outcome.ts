import type { Answer } from '@/common/api/reply'
import { tellFailure } from '@/common/api/success'
import { showToast } from '@/platform/messages'

/**
 * Whether a change to the request has come about. An answer may be lost, and a refusal may come too late to matter:
 * then `look` asks the service how things stand. Who has waited in vain is told why.
 */
export async function hasComeAbout(answer: Answer, look: () => Promise<boolean>) {
  if (answer && answer.code === 1) return true
  if (answer) showToast(answer.msg)
  const isSo = await look()
  if (!isSo && answer === null) tellFailure(answer)
  return isSo
}
