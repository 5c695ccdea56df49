import { reactive, ref } from 'vue'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { tellPaid } from '@/features/payment/goOn'
import { useMethods } from '@/features/payment/methods'
import { readOrderStatus } from '@/features/payment/orderStatus'
import { toFen } from '@/features/payment/price'
import { usePayment } from '@/features/payment/usePayment'
import { useStayQuestion } from '@/features/payment/useStayQuestion'
import { events } from '@/platform/events'
import { onReady, usePage } from '@/platform/pages/page'
import { readOrder } from './order'

/** Pays an order that exists already. */
export function useOrderPayment() {
  const { order_id = '', type } = usePage<'pages/module_my/payment'>().query
  const kind = Number(type) || undefined
  const leaveLater = useLeaveLater()
  const order = ref<Awaited<ReturnType<typeof readOrder>>>()
  const { methods, method } = useMethods(() => ({ isFree: toFen(order.value?.pay_price ?? 1) <= 0 }))

  const { state, load } = usePageLoad(
    async () => {
      order.value = await readOrder(order_id, kind)
      return order.value
    },
    { needsLogin: true },
  )

  const { stage, hasTried, pay } = usePayment({
    name: `order ${order_id}`,
    readStatus: (order_sn) => readOrderStatus(order_sn, kind),
    takeUp: (_, chosen) => {
      method.value = chosen
    },
    placeOrder: async () => ({ order_sn: order_id, kind, payTWtype: 2 }),
    async onPaid(outcome) {
      tellPaid(outcome)
      events.emit('initOrderPay', order_id)
      await leaveLater()
    },
  })
  const isAskedToStay = useStayQuestion(hasTried)
  const submit = () => (order.value ? pay(method.value, {}) : load())
  onReady(() => $user.setScreenShotEnable(true))

  return reactive({ order, state, load, methods, method, stage, submit, isAskedToStay })
}
