import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { OrderFields } from '@/common/api/order'
import { readAs, type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { readCamp } from '@/features/courses/useTrainingCamp'
import { goOn, tellPaid } from '@/features/payment/goOn'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { orderFields } from '@/features/payment/orderFields'
import { PayStatus, readOrderStatus } from '@/features/payment/orderStatus'
import { toFen } from '@/features/payment/price'
import { usePayment } from '@/features/payment/usePayment'
import { useStayQuestion } from '@/features/payment/useStayQuestion'
import { onReady, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { readOrder, tellNewPrice } from './order'

const NUMBER = { order_id: 'text!' } as const

/** What the service itself sells has orders of its own, and only these tell what it asks for it. */
const creators = {
  JSBZY: (fields: OrderFields, id: string) => api.GETTEACHERORDERCREATE({ ...fields, vip_id: id }, NUMBER),
  SLY: ({ service_id: _, ...fields }: OrderFields) => api.GETTEACHERTRAINCREATE(fields, NUMBER),
  COURSE: (fields: OrderFields, id: string) => api.GETCOURSEORDERCREATE({ ...fields, course_id: id }, NUMBER),
}

/** As lists of orders count what is sold here. */
const kinds: Record<string, number | undefined> = { SLY: 3, JSBZY: 4, COURSE: 7 }

/** The `pay_button` of a course that somebody has bought. */
const WATCHABLE = 3

/**
 * Nobody needs these twice: whether it is theirs already, as when they have paid for it on another phone. Undefined when
 * the service does not say: the person has been told.
 */
async function isOwned(type: string, id: string) {
  // Whoever has none yet may be refused an answer.
  if (type === 'SLY') {
    const reply = await api.POSTTRAINISORDER({}, { is_order: 'flag' })
    return reply === null ? void tellFailure(reply) : Boolean(reply.data?.is_order)
  }
  if (type === 'JSBZY') {
    const reply = await api.POSTHELPISORDER({}, { is_vip_order: 'flag' })
    return reply === null ? void tellFailure(reply) : Boolean(reply.data?.is_vip_order)
  }
  if (type !== 'COURSE') return false
  const reply = await api.GETCOURSEDETAILS({ id }, { data: { button: { pay_button: 'number' } } })
  return hasSucceeded(reply) ? reply.data.data?.button?.pay_button === WATCHABLE : undefined
}

const Course = shape({
  name: 'text!',
  cover: 'text?',
  instructor: 'text?',
  total_lectures: 'value',
  /** May be missing where it costs nothing. */
  price: 'count',
})

/** So long the help list is open for its price. */
const Term = shape({ id: 'id', day: 'number!', price: 'number!' })

/** The page on which the purchase is used. */
function pageOf(type: string, id: string) {
  if (type === 'JSBZY') return '/pages/utterance/utterance'
  if (type === 'SLY') return '/pages/module_home/train'
  return `/pages/module_home/course/details?id=${id}`
}

/** One thing that the service sells and another page has chosen, from its price to where that page wants to go on. */
export function useGoodsPayment() {
  const page = usePage<'pages/module_utterance/paymentV'>()
  const { type = '', goods_id = '', fid = '', mark_id = '', money, pc_num } = page.query
  const create = Object.hasOwn(creators, type) ? creators[type as keyof typeof creators] : undefined
  const kind = kinds[type]
  const leaveLater = useLeaveLater()
  /** What is sold, and for how many days, only the service says: the page's address may be anybody's link. */
  const course = ref<Shaped<typeof Course>>()
  const term = ref<Shaped<typeof Term>>()
  /** From the address, until the service has told its own price. */
  const price = ref(Number(money) || 0)
  const { methods, method } = useMethods(() => ({ isFree: toFen(price.value) <= 0 }))

  const { state, load } = usePageLoad(readGoods, { needsLogin: true })

  async function readGoods() {
    if (!create) {
      // A listener's service: that page tells all about it.
      const service = { service_id: goods_id, fid, mark_id, chat_id: '', purchase_num: pc_num }
      return pages.replace('pages/module_utterance/payService', service)
    }
    if (type === 'JSBZY') {
      const terms = (await api.POSTHELPGOODS({}, [Term]))?.data
      term.value = terms?.find(({ id }) => String(id) === goods_id)
      price.value = term.value?.price ?? price.value
      return terms
    }
    if (type === 'COURSE') {
      const reply = await api.GETCOURSEDETAILS({ id: goods_id }, { course: Course })
      if (!reply?.data?.course) return
      course.value = reply.data.course
      price.value = course.value.price
    }
    return true
  }

  /** What the goods cost now. Undefined when the service does not say. */
  async function readPrice() {
    if (type === 'SLY') return readAs('number', (await readCamp().catch(() => undefined))?.price)
    return (await readGoods()) ? (course.value ?? term.value)?.price : undefined
  }

  /** Cancels the new order if its price is not the one on the screen: the person sees that first, and taps again. */
  async function isPricedAsShown(order_id: string) {
    const seen = price.value
    const order = await readOrder(order_id, kind)
    // Of an order that is not paid yet the service may say nothing, or that nothing was paid. Then the goods tell their price.
    const asked = order === null ? undefined : order?.pay_price || (await readPrice())
    price.value = asked ?? seen
    if (asked !== undefined && toFen(asked) === toFen(seen)) return true
    if (asked === undefined) tellFailure(false)
    else tellNewPrice()
    api.POSTORDERCANCEL({ order_id })
    return false
  }

  let way = () => {}
  /** Leads on after the payment, or at a tap on the result if the person was on another page at that moment. */
  const [finish, isLeaving] = useOneAtATime(() => leaveLater(() => way()))

  const {
    stage,
    method: paidWith,
    hasTried,
    pay,
    close,
  } = usePayment<OrderFields>({
    name: `goods ${type} ${goods_id}`,
    isChecked: 'reports',
    async readStatus(order_sn) {
      const told = await readOrderStatus(order_sn, kind)
      // What is theirs is paid, whatever number its order has for that.
      return told !== null && (await isOwned(type, goods_id)) ? PayStatus.Paid : told
    },
    price: () => price.value,
    takeUp(_, chosen) {
      method.value = chosen
    },
    async placeOrder(fields) {
      if (!create) return
      const isTheirs = await isOwned(type, goods_id)
      if (isTheirs === undefined) return
      if (isTheirs) return { order_sn: '', payTWtype: 2, isFree: true }
      const reply = await create(fields, goods_id)
      if (!hasSucceeded(reply) || !(await isPricedAsShown(reply.data.order_id))) return
      const order_sn = reply.data.order_id
      return { order_sn, kind, payTWtype: 2, service_id: goods_id, returnTo: pageOf(type, goods_id) }
    },
    onPaid(outcome, { payTWtype }) {
      tellPaid(outcome)
      const where = storage.get('pay_back')
      forgetWayBack()
      way = () => goOn(where, { fid, mark_id, payTWtype })
      return finish()
    },
  })
  const isAskedToStay = useStayQuestion(hasTried)

  const submit = () => pay(method.value, { ...orderFields(), service_id: goods_id, coupon_id: '', chat_id: '' })

  onReady(() => $user.setScreenShotEnable(true))

  return reactive({
    ...{ type, state, load, course, price },
    days: computed(() => term.value?.day),
    ...{ methods, method, stage, paidWith, submit, close, finish, isAskedToStay },
    /** No result while the page is leading on already, or out of sight. */
    result: computed(() => (isLeaving.value || !page.visible.value ? 'ready' : stage.value)),
  })
}
