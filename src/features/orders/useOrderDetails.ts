import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { readAs, type Shaped, shape } from '@/common/api/shape'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { openPayments } from '@/features/payment/openPayments'
import { PayStatus } from '@/features/payment/orderStatus'
import { toFen } from '@/features/payment/price'
import { copyText } from '@/platform/device/clipboard'
import { showToast } from '@/platform/messages'
import { onLoad, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { sourceField } from './details'
import { kinds, SERVICE } from './order'
import { closeOrder, enterChat } from './orderActions'

const Details = shape({
  order_id: 'text!',
  /** What was ordered: the first that is there. */
  end_type_text: 'text',
  type_text: 'text',
  end_type_name: 'text',
  status_text: 'text',
  end_type: 'number',
  order_category: 'number',
  pay_status: 'number',
  /** Yuan: what is paid, and before that the same under another name. */
  pay_price: 'value',
  money: 'value',
  coupon_price: 'value',
  payment_type_text: 'text',
  teacher_nickname: 'text',
  teacher_headimg: 'text',
  user_nickname: 'text',
  user_headimg: 'text',
  user: { nickname: 'text', headimg: 'text' },
  buy_time: 'text',
  service_time: 'text',
  create_time: 'text',
  pay_datetime: 'text',
  validity: 'text',
  button: { cancel: 'flag', payment: 'flag' },
  mark_id: 'value',
  from_id: 'id?',
  goods_id: 'value',
})
type Details = Shaped<typeof Details>

/** The member that holds the order, by its kind. A listener's service is one step deeper. */
const members = {
  order_data: { order: Details },
  ...{ exam_order: Details, teacher_train: Details, teacher_order: Details, rec_logo: Details },
  ...{ teacher_proof: Details, course_order: Details, promotion_order: Details },
} as const

/** One order of any kind, in full. */
export function useOrderDetails() {
  const { query } = usePage<'pages/module_my/order_details'>()
  const leaveLater = useLeaveLater()
  const { order_id = '', tid } = query
  const kind = Number(query.type)
  const isService = kind === SERVICE
  const order = shallowRef<Details>()
  let phone: string | undefined

  const { state, load } = usePageLoad(read, { needsLogin: true })

  async function read() {
    const member = kinds[kind]
    if (!member) return
    const reply = await api.POSTUSERORDERDETAILS({ ...query, ...sourceField(), phone }, members)
    const data = reply?.data
    const record = member === 'order_data' ? data?.order_data?.order : data?.[member]
    order.value = record ?? order.value
    if (record?.pay_status === PayStatus.Paid) openPayments.remove({ order_sn: order_id })
    return record
  }

  /** Something was done about the order on another page, or its time to pay ran out there: reads it again. */
  function follow(changed: string) {
    if (changed !== order_id || isClosing.value) return
    // Takes the buttons away first: if the order cannot be read now, it must not be paid once more.
    if (order.value) order.value = { ...order.value, button: undefined }
    load()
  }
  const scope = usePageScope()
  scope.listen('initOrderPay', follow)
  scope.listen('orderChanged', (changed) => follow(changed.order_id))

  const isClosingAsked = ref(false)
  const [close, isClosing] = useOneAtATime(async () => {
    if (!(await closeOrder(order_id))) return
    isClosingAsked.value = false
    await leaveLater(leavePage, 0)
  })

  const isPaySheetOpen = ref(false)
  // The service may have refused the payment because the time to pay was over.
  watch(isPaySheetOpen, (isOpen) => isOpen || load())
  const payable = computed(() => {
    const { from_id, mark_id, goods_id, end_type, order_category, pay_price } = order.value ?? {}
    const pay_price_text = pay_price === undefined ? '' : `￥${pay_price}`
    return { order_id, from_id, mark_id, service_id: goods_id, end_type, order_category, pay_price_text }
  })

  /** What the service itself sells is paid on a page of its own. */
  const pay = () => {
    if (isService) isPaySheetOpen.value = true
    else pages.push('pages/module_my/payment', { order_id, type: kind })
  }

  /** The listener for the buyer, and the buyer for the listener. */
  const partner = computed(() => {
    const from_id = order.value?.from_id
    return from_id === $user.userinfo.id ? tid : from_id
  })
  onLoad(async () => {
    const user = await $user.getUserInfo($user.userinfo.id)
    if (user) phone = user.phone
  })

  return reactive({
    isKnown: kind in kinds,
    ...{ state, load, order, isService, payable, pay, isPaySheetOpen, isClosingAsked, isClosing, close },
    parties: computed(() => (order.value ? describeParties(order.value, isService) : [])),
    prices: computed(() => (order.value ? describePrices(order.value, isService) : [])),

    partner,
    openChat: () => partner.value && enterChat(partner.value, order.value?.mark_id),
    async copyNumber() {
      showToast((await copyText(order_id)) ? '已复制' : '没有复制成功，请再试一次')
    },
  })
}

export interface Row {
  label: string
  text: string
  head?: string
  /** Can be copied. */
  isNumber?: boolean
}

function describeParties(order: Details, isService: boolean): Row[] {
  const buyer = isService ? { nickname: order.user_nickname, headimg: order.user_headimg } : order.user
  const rows = [
    { label: '服务方', text: order.teacher_nickname, head: order.teacher_headimg },
    { label: '购买方', text: buyer?.nickname ?? '', head: buyer?.headimg },
    { label: '订单号', text: order.order_id, isNumber: true },
    { label: '购买时长', text: order.buy_time },
    { label: '服务时长', text: order.service_time },
    { label: '支付时间', text: order.create_time || order.pay_datetime },
    { label: '有效期至', text: order.validity },
  ]
  return rows.filter(({ text }) => text)
}

/** A unit costs what is paid and what the coupon takes off. */
function describePrices(order: Details, isService: boolean): Row[] {
  const { money, pay_price, coupon_price, buy_time, payment_type_text } = order
  const paid = money || pay_price
  const unit = ((toFen(paid) + toFen(coupon_price)) / 100).toFixed(2)
  const hasCoupon = coupon_price !== undefined && coupon_price !== '' && readAs('number', coupon_price) !== 0
  const coupon = isService ? `-￥${(toFen(coupon_price) / 100).toFixed(2)}` : String(coupon_price)
  const rows = [
    { label: '单价', text: isService && paid ? `￥${unit}${buy_time && `/${buy_time}`}` : '' },
    { label: '优惠券', text: hasCoupon ? coupon : '' },
    { label: '支付方式', text: payment_type_text },
    { label: '支付金额', text: pay_price === undefined ? '' : `￥${pay_price}` },
  ]
  return rows.filter(({ text }) => text)
}
