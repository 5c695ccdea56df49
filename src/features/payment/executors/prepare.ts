import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import { showLoading } from '@/platform/messages'
import type { Outcome } from '.'
import { NOTHING_TO_PAY, TOO_FEW_COINS, TOO_FEW_COINS_AT_ONCE } from './codes'

/** The service prepares the payment; with that the provider takes over. `turn` is for codes that lead another way. */
export async function payPrepared<Data>(
  request: Promise<Answer<Data>>,
  pay: (prepared: Data) => Promise<Outcome>,
  turn?: (code: number) => Promise<Outcome> | undefined,
): Promise<Outcome> {
  const stopWaiting = showLoading('正在支付', { mask: true })
  const reply = await request.finally(stopWaiting)
  if (reply?.code === NOTHING_TO_PAY) return 'free'
  if (reply?.code === TOO_FEW_COINS || reply?.code === TOO_FEW_COINS_AT_ONCE) return 'short'
  const turned = reply && turn?.(reply.code)
  if (turned) return turned
  if (!hasSucceeded(reply)) return reply === null ? 'unsent' : 'refused'
  return pay(reply.data)
}
