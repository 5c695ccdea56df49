import { dialog, notice, showToast } from '@/platform/messages'
import { sessionToken } from './hands'
import type { Answer, Reply } from './reply'

/** Whether a write has been taken. If not, the person is told what the service says, or that nothing was heard. */
export function hasSucceeded<Data>(reply: Answer<Data>): reply is Reply<Data> & { data: Data } {
  if (reply && reply.code === 1) return true
  if (reply) showToast(reply.msg)
  // Whose session has ended is led to the log-in.
  else if (reply === null || sessionToken()) tellFailure(reply)
  return false
}

/**
 * The answer to a change. Where nothing was heard it may have been made all the same: `hasArrived` asks the service, and
 * what stands there counts as taken.
 */
export async function orArrived<Data>(sending: Promise<Answer<Data>>, hasArrived: () => Promise<unknown>) {
  const reply = await sending
  return reply === null && (await hasArrived()) ? ({ code: 1, msg: '', data: {} } as Reply<Data>) : reply
}

/**
 * For somebody who waits for what did not come. What the client has shown about it says more; its notes take all taps,
 * so one that stands now is no older than the request.
 */
export function tellFailure(answer: false | null) {
  const isTold = (notice.value?.kind === 'toast' && notice.value.mask) || dialog.value !== undefined
  if (!isTold) showToast(answer === null ? '没有成功，请检查网络后再试' : '没有成功，请稍后再试')
}
