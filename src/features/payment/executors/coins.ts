import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { $store } from '@/common/store'
import { showLoading } from '@/platform/messages'
import type { Executor } from '.'
import { NOTHING_TO_PAY, TOO_FEW_COINS } from './codes'

/** Coins on their way, by order. Until they have ended, an order may be paid that the service still calls unpaid. */
export const coinsUnderway = new Map<string, Promise<unknown>>()

export const payWithCoins: Executor = async ({ order_sn }) => {
  const stopWaiting = showLoading('正在支付', { mask: true })
  const sending = api.POSTBALANCEPAY({ order_sn }).finally(() => {
    stopWaiting()
    coinsUnderway.delete(order_sn)
  })
  coinsUnderway.set(order_sn, sending)
  const reply = await sending
  if (reply === null) return 'unheard'
  $store.getWallet()
  if (reply.code === NOTHING_TO_PAY) return 'free'
  if (reply.code === TOO_FEW_COINS) return 'short'
  return hasSucceeded(reply) ? 'paid' : 'refused'
}
