import { computed, reactive } from 'vue'
import { api } from '@/common/api'
import type { OrderFields } from '@/common/api/order'
import { hasSucceeded } from '@/common/api/success'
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
import { useStay } from '@/features/payment/useStay'
import { onLoad, onReady, usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

const NUMBER = { order_id: 'text!' } as const

/** What is not a listener's service has a price that the page before names, and orders of its own. */
const creators = {
  JSBZY: (fields: OrderFields, id: string) => api.GETTEACHERORDERCREATE({ ...fields, vip_id: id }, NUMBER),
  SLY: ({ service_id: _, ...fields }: OrderFields) => api.GETTEACHERTRAINCREATE(fields, NUMBER),
  COURSE: (fields: OrderFields, id: string) => api.GETCOURSEORDERCREATE({ ...fields, course_id: id }, NUMBER),
}

/** Where it is used once it is paid; the rest is used in a chat. */
function pageOf(type: string, id: string) {
  if (type === 'JSBZY') return '/pages/utterance/utterance'
  if (type === 'SLY') return '/pages/module_home/train'
  if (type === 'THTCXD') return `/pages/module_utterance/package_details?id=${id}`
  if (type === 'COURSE') return `/pages/module_home/course/details?id=${id}`
}

/** One thing that another page has chosen, from its price to where that page wants to go on. */
export function useGoodsPayment() {
  const page = usePage()
  const { query } = page
  const { type = '', goods_id = '', fid = '', mark_id = '', chat_id = '', money, pc_num } = query
  const create = Object.hasOwn(creators, type) ? creators[type as keyof typeof creators] : undefined
  const leaveLater = useLeaveLater()
  const units = pc_num && !create ? { purchase_num: pc_num, pc_num } : {}

  const { state, offer, shown, coupons, load, choose, takeUp, isAsShown } = useOffer(
    () => ({ service_id: goods_id, units }),
    () => reset(),
  )
  const total = computed(() => (create ? money : offer.value?.pay_price))
  const { methods, method, reset } = useMethods(() => ({
    isFree: toFen((coupons.chosen && shown.value?.pay_price) ?? money) <= 0,
  }))

  let way = () => {}
  /** By itself, or by the result's button for whoever was elsewhere at that moment. */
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
    price: () => offer.value?.pay_price,
    takeUp({ coupon_id }, chosen) {
      takeUp(coupon_id)
      method.value = chosen
    },
    async placeOrder(fields) {
      if (!create && !((await checkOrderV({ service_id: goods_id })) && (await isAsShown()))) return
      const reply = await (create ? create(fields, goods_id) : api.POSTORDERCREATE(fields, NUMBER))
      if (!hasSucceeded(reply)) return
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
  const isAskedToStay = useStay(hasReturned)

  async function submit() {
    if (!(await $user.loginModal())) return
    if (!create && !offer.value) return state.value === 'failed' && load()
    const fields = { ...orderFields(), service_id: goods_id, coupon_id: coupons.chosen?.id ?? '', chat_id, ...units }
    return pay(method.value, { ...fields, phone: offer.value?.placing_phone })
  }

  onLoad(() => !create && load())
  onReady(() => $user.setScreenShotEnable(true))

  return reactive({
    ...{ query, isConfirmed: !create, state, shown, coupons, load, choose, total },
    ...{ methods, method, stage, paidWith, submit, close, finish, isAskedToStay },
    /** Whoever is on their way already has been told. */
    result: computed(() => (isLeaving.value || !page.visible.value ? 'ready' : stage.value)),
  })
}
