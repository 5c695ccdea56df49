import { shape } from '@/common/api/shape'
import { readDetails } from '@/features/payment/orderStatus'
import { showToast } from '@/platform/messages'

const Order = shape({
  /** Yuan. */
  pay_price: 'number!',
  money: 'count',
  coupon_price: 'number',
  end_type: 'number',
  end_type_name: 'text',
  type_text: 'text',
  cate: 'text?',
  chat_time: 'value',
})

/** An order that exists, as the service knows it. */
export async function readOrder(order_id: string, kind?: number) {
  const order = await readDetails(order_id, Order, kind)
  // Until it is paid, what it costs may stand under the other name alone.
  return order && { ...order, pay_price: order.pay_price || order.money }
}

/** For a price that has changed since the person read it. The sheet shows the new one by then. */
export const tellNewPrice = () => showToast('价格有更新，请确认后再支付')

/** The line beneath the title. */
export function detailOf({ cate = '', chat_time }: { cate?: string; chat_time?: unknown }) {
  if (cate === 'WZTCXD' || cate === 'WZMLXD') return '倾听师不定时给予回复'
  return Number(chat_time) > 0 ? `时长${chat_time}分钟` : ''
}
