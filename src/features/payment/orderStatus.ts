import { api } from '@/common/api'
import { storage } from '@/platform/storage'

/** How an order stands with the service. */
export const PayStatus = { Failed: 0, Paid: 1 } as const

/** Any other number: not completed. Null when nothing was heard. */
export async function readOrderStatus(order_id: string): Promise<number | null> {
  const source = storage.get('qssetupSource') ? 'baidu_agent' : undefined
  const reply = await api.POSTUSERORDERDETAILS(
    { order_id, source },
    { order_data: { order: { pay_status: 'number' } } },
  )
  if (reply === null) return null
  return reply.data?.order_data?.order?.pay_status ?? Number.NaN
}
