import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { OrderFields } from '@/common/api/order'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { checkOrderV } from '@/features/payment/checkOrder'
import { chatPath, goOn, tellPaid } from '@/features/payment/goOn'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { orderFields } from '@/features/payment/orderFields'
import { readOrderStatus } from '@/features/payment/orderStatus'
import { toFen } from '@/features/payment/price'
import { useOffer } from '@/features/payment/useOffer'
import { usePayment } from '@/features/payment/usePayment'
import { useStayQuestion } from '@/features/payment/useStayQuestion'
import { onLoad, onReady, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { readOrder, tellNewPrice } from './order'

const NUMBER = { order_id: 'text!' } as const

/** What is not a listener's service has orders of its own, and only these tell what the service asks for it. */
const creators = {
  JSBZY: (fields: OrderFields, id: string) => api.GETTEACHERORDERCREATE({ ...fields, vip_id: id }, NUMBER),
  SLY: ({ service_id: _, ...fields }: OrderFields) => api.GETTEACHERTRAINCREATE(fields, NUMBER),
  COURSE: (fields: OrderFields, id: string) => api.GETCOURSEORDERCREATE({ ...fields, course_id: id }, NUMBER),
}

const Course = shape({
  name: 'text!',
  cover: 'text?',
  instructor: 'text?',
  total_lectures: 'value',
  price: 'number!',
})

/** The page on which the purchase is used. Everything else is used in its chat. */
function pageOf(type: string, id: string) {
  if (type === 'JSBZY') return '/pages/utterance/utterance'
  if (type === 'SLY') return '/pages/module_home/train'
  if (type === 'THTCXD') return `/pages/module_utterance/package_details?id=${id}`
  if (type === 'COURSE') return `/pages/module_home/course/details?id=${id}`
}

/** One thing that another page has chosen, from its price to where that page wants to go on. */
export function useGoodsPayment() {
  const page = usePage<'pages/module_utterance/paymentV'>()
  const { query } = page
  const { type = '', goods_id = '', fid = '', mark_id = '', chat_id = '', money, pc_num } = query
  const create = Object.hasOwn(creators, type) ? creators[type as keyof typeof creators] : undefined
  const leaveLater = useLeaveLater()
  const units = pc_num && !create ? { purchase_num: pc_num, pc_num } : {}

  const { state, offer, shown, coupons, load, choose, takeUp, isAsShown } = useOffer(
    () => ({ service_id: goods_id, units }),
    () => reset(),
  )
  /** From the page's address, which may be anybody's link, until the service has told its own price. */
  const price = ref(Number(money) || 0)
  const total = computed(() => (create ? price.value : offer.value?.pay_price))
  const { methods, method, reset } = useMethods(() => ({
    isFree: toFen(create ? price.value : (shown.value?.pay_price ?? 1)) <= 0,
  }))

  /** Cancels the new order if its price is not the one on the screen: the person sees that first, and taps again. */
  async function isPricedAsShown(order_id: string) {
    const order = await readOrder(order_id)
    if (order && toFen(order.pay_price) === toFen(price.value)) return true
    if (order) {
      price.value = order.pay_price
      tellNewPrice()
    } else tellFailure(false)
    api.POSTORDERCANCEL({ order_id })
    return false
  }

  /** From the page's address at first, which may be anybody's link: the service's own words replace them. */
  const course = ref<Partial<Shaped<typeof Course>>>(query)

  async function readCourse() {
    if (!$user.getToken()) return
    const reply = await api.GETCOURSEDETAILS({ id: goods_id }, { course: Course })
    if (!reply?.data?.course) return
    course.value = reply.data.course
    price.value = reply.data.course.price
  }

  let way = () => {}
  /** Leads on after the payment, or at a tap on the result if the person was on another page at that moment. */
  const [finish, isLeaving] = useOneAtATime(() => leaveLater(() => way()))

  const {
    stage,
    method: paidWith,
    hasReturned,
    pay,
    close,
  } = usePayment<OrderFields>({
    name: `goods ${type} ${goods_id} ${mark_id}`,
    isChecked: 'reports',
    readStatus: readOrderStatus,
    price: () => total.value,
    takeUp({ coupon_id }, chosen) {
      takeUp(coupon_id)
      method.value = chosen
    },
    async placeOrder(fields) {
      if (!create && !((await checkOrderV({ service_id: goods_id })) && (await isAsShown()))) return
      const reply = await (create ? create(fields, goods_id) : api.POSTORDERCREATE(fields, NUMBER))
      if (!hasSucceeded(reply) || (create && !(await isPricedAsShown(reply.data.order_id)))) return
      const end_type = Number(create ? query.end_type : offer.value?.end_type)
      const payTWtype = [1, 3, 5].includes(end_type) ? 1 : 2
      return {
        ...{ order_sn: reply.data.order_id, payTWtype, service_id: goods_id, returnTo: pageOf(type, goods_id) },
        chat: chatPath({ fid, mark_id, payTWtype }),
      }
    },
    onPaid(outcome, { payTWtype }) {
      tellPaid(outcome)
      const where = storage.get('pay_back')
      forgetWayBack()
      way = () => goOn(where, { fid, mark_id, payTWtype })
      return finish()
    },
  })
  const isAskedToStay = useStayQuestion(hasReturned)

  async function submit() {
    if (!(await $user.loginModal())) return
    if (!create && !offer.value) return state.value === 'failed' && load()
    const fields = { ...orderFields(), service_id: goods_id, coupon_id: coupons.chosen?.id ?? '', chat_id, ...units }
    return pay(method.value, { ...fields, phone: offer.value?.placing_phone })
  }

  onLoad(() => (type === 'COURSE' ? readCourse() : !create && load()))
  onReady(() => $user.setScreenShotEnable(true))

  return reactive({
    ...{ query, course, isConfirmed: !create, state, shown, coupons, load, choose, total },
    /** Before a coupon. */
    listed: computed(() => (create ? price.value : shown.value?.origin_price_show || shown.value?.pay_price)),
    ...{ methods, method, stage, paidWith, submit, close, finish, isAskedToStay },
    /** No result while the page is leading on already, or out of sight. */
    result: computed(() => (isLeaving.value || !page.visible.value ? 'ready' : stage.value)),
  })
}
