import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Units } from '@/common/api/coupon'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import type { Room } from '@/features/chat/room'
import { checkOrderV } from '@/features/payment/checkOrder'
import { OrderConfirm } from '@/features/payment/offer'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { Category, itemsIn, OfferedCoupon, type ServiceItem } from './catalogue'

/** What the picker is opened for. */
export interface Opening {
  /** A kind of service, or the id of one: it stands chosen. */
  servicestype?: string | number
  /** An order card that is to be paid: the service on it, and its message. */
  service_id?: number
  chat_id?: number | ''
  /** A listener chooses what to send as an order card. */
  isPushing?: boolean
}

interface Hands {
  pushOrder(item: ServiceItem, pay_price: number): unknown
}

/** What can be bought in a conversation. One thing is chosen, and leads to its payment or onto an order card. */
export function useServicePicker(room: Room, { pushOrder }: Hands) {
  const page = usePage()
  const isOpen = ref(false)
  const isAskedToStay = ref(false)
  const opening = shallowRef<Opening>({})
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const categories = ref<Category[]>([])
  const category = ref<Category>()
  const chosen = ref<ServiceItem>()
  /** What it costs now. Unknown until the service has said so. */
  const offer = ref<OrderConfirm>()
  /** The first coupon that could be used for the chosen service. */
  const coupon = ref<OfferedCoupon & { endsAt: number }>()
  const isPricing = ref(false)
  /** Grows with each opening and closing: answers from before are dropped. */
  let latest = 0

  /** Opens the picker. Everything that offers services in a chat comes through here. */
  function open(next: Opening = {}) {
    opening.value = next
    isOpen.value = true
    return load()
  }

  function close() {
    latest++
    isOpen.value = isAskedToStay.value = false
  }

  async function load() {
    const own = ++latest
    state.value = 'loading'
    categories.value = []
    chosen.value = offer.value = coupon.value = undefined
    isPricing.value = false
    const { servicestype, service_id, isPushing } = opening.value
    const reply = await api.POSTSERVERPRICEV(
      {
        mark_id: room.mark_id,
        is_push_order: isPushing ? 1 : 0,
        services_type: servicestype || '',
        service_id: service_id || servicestype || '',
        teacher_uid: room.to_userinfo.id,
      },
      [Category],
    )
    if (own !== latest) return
    state.value = reply?.data ? 'ready' : 'failed'
    categories.value = reply?.data ?? []
    const first = categories.value.findLast(({ is_select }) => is_select) ?? categories.value[0]
    if (first) await showCategory(first)
  }

  /** Opens a category with the service that is proposed there. Without a proposal the earlier choice stays. */
  async function showCategory(next: Category) {
    if (isPricing.value) return
    category.value = next
    await readPrice(itemsIn(next).findLast(({ is_select }) => is_select) ?? chosen.value)
  }

  async function choose(next: ServiceItem) {
    if (isPricing.value || !category.value) return
    for (const one of itemsIn(category.value)) one.is_select = one.id === next.id
    await readPrice(next)
  }

  async function readPrice(next = chosen.value) {
    chosen.value = next
    offer.value = coupon.value = undefined
    if (!next) return showToast('请选择项目')
    const own = latest
    const units = next.is_define ? { purchase_num: next.pc_num } : {}
    if (!opening.value.isPushing) readCoupon(next, units)
    isPricing.value = true
    const reply = await api.POSTGETORDERCONFIRM({ service_id: next.id, coupon_id: '', ...units }, OrderConfirm)
    if (own !== latest) return
    isPricing.value = false
    offer.value = reply?.data
  }

  /** Shown only when the person is about to leave: nothing waits for it. */
  async function readCoupon({ id }: ServiceItem, units: Units) {
    const own = latest
    const reply = await api.POSTTCOUPONSLISTUSEV({ services_id: id, tab: 1, ...units }, { list: [OfferedCoupon] })
    const [first] = reply?.data?.list ?? []
    if (first && own === latest && id === chosen.value?.id)
      coupon.value = { ...first, endsAt: Date.now() + first.countdown }
  }

  const [confirm, isConfirming] = useOneAtATime(async () => {
    isAskedToStay.value = false
    const item = chosen.value
    if (isPricing.value) return
    if (!item || !offer.value) return readPrice()
    if (opening.value.isPushing) {
      pushOrder(item, offer.value.pay_price)
      return close()
    }
    const { mark_id, userinfo, to_userinfo } = room
    const own = latest
    const mayBuy = await checkOrderV({ service_id: item.id, mark_id, order_type: item.type }, page.path)
    // Nothing was heard: the choice stands.
    if (mayBuy === undefined || own !== latest || !page.isTop()) return
    if (mayBuy) {
      await pages.push('pages/module_utterance/payService', {
        tid: userinfo.id,
        fid: to_userinfo.id,
        mark_id,
        money: item.price,
        // The order card counts as paid only by the service on it.
        chat_id: item.id === opening.value.service_id ? opening.value.chat_id : '',
        service_id: item.id,
        coupon_id: '',
        purchase_num: item.is_define ? item.pc_num : undefined,
      })
    }
    close()
  })

  return reactive({
    isOpen,
    isAskedToStay,
    isPushing: computed(() => opening.value.isPushing),
    state,
    categories,
    category,
    chosen,
    offer,
    coupon,
    isBusy: computed(() => isPricing.value || isConfirming.value),
    open,
    close,
    load,
    showCategory,
    choose,
    confirm,
  })
}

export type ServicePicker = ReturnType<typeof useServicePicker>
