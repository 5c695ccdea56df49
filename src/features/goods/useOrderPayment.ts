import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { tellPaid } from '@/features/payment/goOn'
import { useMethods } from '@/features/payment/methods'
import { readOrderStatus } from '@/features/payment/orderStatus'
import { toFen } from '@/features/payment/price'
import { usePayment } from '@/features/payment/usePayment'
import { leaveSheet, useStay } from '@/features/payment/useStay'
import { events } from '@/platform/events'
import { onReady, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

const Order = shape({
  /** Yuan. */
  pay_price: 'number!',
  coupon_price: 'number',
  end_type: 'number',
  end_type_name: 'text',
  cate: 'text?',
  chat_time: 'value',
})

/** Pays an order that exists already. */
export function useOrderPayment() {
  const { order_id = '' } = usePage().query
  const leaveLater = useLeaveLater()
  const order = ref<Shaped<typeof Order>>()
  const { methods, method } = useMethods(() => ({ isFree: toFen(order.value?.pay_price ?? 1) <= 0 }))

  const { state, load } = usePageLoad(readOrder, { needsLogin: true })

  async function readOrder() {
    const source = storage.get('qssetupSource') ? 'baidu_agent' : undefined
    const reply = await api.POSTUSERORDERDETAILS({ order_id, source }, { order_data: { order: Order } })
    order.value = reply?.data?.order_data?.order
    return order.value
  }

  const { stage, hasReturned, pay } = usePayment({
    name: `order ${order_id}`,
    readStatus: readOrderStatus,
    takeUp: (_, chosen) => {
      method.value = chosen
    },
    placeOrder: async () => ({ order_sn: order_id, payTWtype: 2 }),
    async onPaid(outcome) {
      tellPaid(outcome)
      events.emit('initOrderPay', order_id)
      await leaveLater(leaveSheet)
    },
  })
  const isAskedToStay = useStay(hasReturned)
  const submit = () => (order.value ? pay(method.value, {}) : load())
  onReady(() => $user.setScreenShotEnable(true))

  return reactive({ order, state, load, methods, method, stage, submit, isAskedToStay })
}
