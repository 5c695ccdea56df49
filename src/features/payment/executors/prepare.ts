import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import { showLoading } from '@/platform/messages'
import type { Outcome } from '.'
import { NOTHING_TO_PAY } from './codes'

/** The service prepares the payment; with that the provider takes over. */
export async function payPrepared<Data>(
  request: Promise<Answer<Data>>,
  pay: (prepared: Data) => Outcome | Promise<Outcome>,
): Promise<Outcome> {
  const stopWaiting = showLoading('正在支付', { mask: true })
  const reply = await request.finally(stopWaiting)
  if (reply?.code === NOTHING_TO_PAY) return 'free'
  if (!hasSucceeded(reply)) return reply === null ? 'unsent' : 'refused'
  return pay(reply.data)
}
