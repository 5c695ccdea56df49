import { api } from '@/common/api'
import { $store } from '@/common/store'
import { storage } from '@/platform/storage'
import { toFen } from './price'

/** How an order stands with the service. */
export const PayStatus = { Failed: 0, Paid: 1, Closed: -1 } as const
/** As lists of orders count. */
const CLOSED = 0

/** Any other number: not completed. Null when nothing was heard. */
export async function readOrderStatus(order_id: string): Promise<number | null> {
  const source = storage.get('qssetupSource') ? 'baidu_agent' : undefined
  const reply = await api.POSTUSERORDERDETAILS(
    { order_id, source },
    { order_data: { order: { pay_status: 'number', status_code: 'number' } } },
  )
  if (reply === null) return null
  const { pay_status = Number.NaN, status_code } = reply.data?.order_data?.order ?? {}
  return status_code === CLOSED && pay_status !== PayStatus.Paid ? PayStatus.Closed : pay_status
}

/** The same for coins that were bought: no list of orders has them, but the balance tells. */
export async function readRechargeStatus(): Promise<number | null> {
  const wallet = await $store.getWallet()
  if (!wallet) return null
  return toFen(wallet.money) >= (storage.get('fen_expected') ?? Number.NaN) ? PayStatus.Paid : Number.NaN
}
