import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { OrderFields } from '@/common/api/order'
import { hasSucceeded } from '@/common/api/success'
import { $store } from '@/common/store'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { onLoad, onReady, onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { checkOrderV } from './checkOrder'
import { chatPath, goOn } from './goOn'
import { forgetWayBack } from './handOver'
import { useMethods } from './methods'
import { orderFields } from './orderFields'
import { readOrderStatus } from './orderStatus'
import { toFen } from './price'
import { useOffer } from './useOffer'
import { usePayment } from './usePayment'
import { useStayQuestion } from './useStayQuestion'

/** One of a listener's services, from the offer to the way back into the chat. */
export function useServicePayment() {
  const {
    service_id = '',
    fid = '',
    mark_id = '',
    chat_id = '',
    purchase_num,
  } = usePage<'pages/module_utterance/payService'>().query
  const leaveLater = useLeaveLater()
  const least = Number(purchase_num) || 1
  const count = ref(least)
  const units = () => (purchase_num || count.value > 1 ? { purchase_num: count.value, pc_num: count.value } : {})

  const offered = useOffer(
    () => ({ service_id, units: units() }),
    () => reset(),
  )
  const { state, offer, shown, coupons, load } = offered
  const { methods, method, reset } = useMethods(() => ({
    isFree: toFen(shown.value?.pay_price ?? 1) <= 0,
  }))

  const {
    stage,
    method: paidWith,
    hasTried,
    pay,
  } = usePayment<OrderFields>({
    name: `service ${service_id} ${mark_id} ${chat_id}`,
    isChecked: true,
    readStatus: readOrderStatus,
    wayBack: { pay_back: 'chat', pay_back2: 'chat' },
    price: () => offer.value?.pay_price,
    takeUp({ coupon_id, purchase_num }, chosen) {
      count.value = Number(purchase_num) || least
      offered.takeUp(coupon_id)
      method.value = chosen
    },
    async placeOrder(fields) {
      const { end_type, order_category } = offer.value ?? {}
      if (!(await checkOrderV({ service_id })) || !(await offered.isAsShown())) return
      const reply = await api.POSTORDERCREATE(fields, { order_id: 'text!' })
      if (!hasSucceeded(reply)) return
      const isCall = order_category === 1 || [1, 3, 5].includes(end_type ?? 0)
      const payTWtype = isCall ? 1 : 2
      return { order_sn: reply.data.order_id, payTWtype, service_id, chat: chatPath({ fid, mark_id, payTWtype }) }
    },
    onPaid(_, order) {
      payTWtype = order.payTWtype
    },
  })
  /** Of the order that was paid. */
  let payTWtype: 1 | 2 = 2
  const isAskedToStay = useStayQuestion(hasTried)

  function submit() {
    if (!offer.value) return state.value === 'failed' && load()
    const { placing_phone, is_define } = offer.value
    return pay(method.value, {
      ...orderFields(),
      phone: placing_phone,
      service_id,
      coupon_id: coupons.chosen?.id ?? '',
      chat_id,
      purchase_num: is_define ? count.value : undefined,
    })
  }

  function setCount(next: number) {
    count.value = next
    return offered.beginAnew()
  }

  const [finish, isLeaving] = useOneAtATime(async () => {
    const where = storage.get('pay_back2')
    forgetWayBack()
    await leaveLater(() => goOn(where, { fid, mark_id, payTWtype }))
  })
  const openOrders = () => pages.replace('pages/module_my/order')

  onLoad(load)
  onReady(() => $user.setScreenShotEnable(true))
  // People come back from recharging.
  onShow(() => $user.token && $store.getWallet())

  return reactive({
    ...offered,
    ...{ methods, method, least, count, setCount },
    ...{ stage, paidWith, submit, finish, isLeaving, openOrders, isAskedToStay },
  })
}
