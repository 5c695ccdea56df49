import { dialog, notice, showToast } from '@/platform/messages'
import { sessionToken } from './hands'
import type { Answer, Reply } from './reply'

/** Whether a write has been taken. If not, the person is told what the service says, or that nothing was heard. */
export function hasSucceeded<Data>(reply: Answer<Data>): reply is Reply<Data> & { data: Data } {
  if (reply && reply.code === 1) return true
  if (reply?.msg) showToast(reply.msg)
  // Whose session has ended is led to the log-in.
  else if (reply !== false || sessionToken()) tellFailure(reply)
  return false
}

/**
 * The answer to a change. When none came the change may have been made all the same: then `hasArrived` asks the
 * service, and a yes counts as a success.
 */
export async function orArrived<Data>(sending: Promise<Answer<Data>>, hasArrived: () => Promise<unknown>) {
  const reply = await sending
  return reply === null && (await hasArrived()) ? ({ code: 1, msg: '', data: {} } as Reply<Data>) : reply
}

/**
 * Tells a person who waits that something has failed, or that nobody knows, unless the client has told them more already.
 * Its notes take all taps, so one on the screen now belongs to this request.
 */
export function tellFailure(answer: Answer) {
  const isTold = (notice.value?.kind === 'toast' && notice.value.mask) || dialog.value !== undefined
  if (!isTold) showToast(answer === null ? '网络没有响应，请检查后再试' : '没有成功，请稍后再试')
}
