import { reactive } from 'vue'
import { api } from '@/common/api'
import { onReconnect } from '@/common/use/onReconnect'
import { $user } from '@/common/user'

export type Total = ReturnType<typeof useTotal>

/** What some orders come to. The service adds them up; what is shown belongs to the orders that were asked for last. */
export function useTotal() {
  const total = reactive({ amount: '0.00' as string | undefined, hasFailed: false, read, retry: () => read(asked) })
  let asked: string[] = []
  let round = 0
  onReconnect(() => total.hasFailed && total.retry())

  async function read(orders: string[]) {
    const own = ++round
    if (orders.join() !== asked.join()) total.amount = orders.length ? undefined : '0.00'
    asked = orders
    total.hasFailed = false
    if (!orders.length || !$user.token) return
    const reply = await api.POSTINVOICEORDERPRICE({ order_id: orders }, 'text!')
    if (own !== round) return
    total.amount = reply?.data ?? total.amount
    total.hasFailed = total.amount === undefined
  }

  return total
}
