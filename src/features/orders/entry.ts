import { api } from '@/common/api'
import { $user } from '@/common/user'
import { Entry, toCards } from './order'

/** What a list of orders reads. */
export const OrderPage = { list: [Entry], count: 'count' } as const

/** An order as it stands in the list now: null when it is not there, nothing when the list did not come. */
export async function readCard(order_id: string) {
  const fields = { keyword: order_id, uid: $user.userinfo.id, page: 1, limit: 20 }
  const list = (await api.POSTMYORDER(fields, OrderPage))?.data?.list
  return list && (toCards(list).find((card) => card.order_id === order_id) ?? null)
}
