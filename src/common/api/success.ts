import { dialog, notice, showToast } from '@/platform/messages'
import { sessionToken } from './hands'
import type { Answer, Reply } from './reply'

/** Whether a write has been taken. If not, the person is told what the service says, or that nothing was heard. */
export function hasSucceeded<Data>(reply: Answer<Data>): reply is Reply<Data> {
  if (reply && reply.code === 1) return true
  if (reply) showToast(reply.msg)
  else if (!isTold()) showToast('没有成功，请检查网络后再试')
  return false
}

/** The client has shown something, or leads to the log-in. */
const isTold = () => notice.value?.kind === 'toast' || dialog.value !== undefined || !sessionToken()
