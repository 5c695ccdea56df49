import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { $store } from '@/common/store'
import { showLoading } from '@/platform/messages'
import type { Executor } from '.'
import { NOTHING_TO_PAY, TOO_FEW_COINS } from './codes'

export const payWithCoins: Executor = async ({ order_sn }) => {
  const stopWaiting = showLoading('正在支付', { mask: true })
  const reply = await api.POSTBALANCEPAY({ order_sn }).finally(stopWaiting)
  if (reply === null) return 'unheard'
  $store.getWallet()
  if (reply.code === NOTHING_TO_PAY) return 'free'
  if (reply.code === TOO_FEW_COINS) return 'short'
  return hasSucceeded(reply) ? 'paid' : 'refused'
}
