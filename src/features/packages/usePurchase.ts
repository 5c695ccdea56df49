import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { OrderFields } from '@/common/api/order'
import { hasSucceeded } from '@/common/api/success'
import { newestQuestion } from '@/common/use/newest'
import { $user } from '@/common/user'
import { checkOrderV } from '@/features/payment/checkOrder'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { orderFields } from '@/features/payment/orderFields'
import { readOrderStatus } from '@/features/payment/orderStatus'
import { useOffer } from '@/features/payment/useOffer'
import { usePayment } from '@/features/payment/usePayment'
import { showToast } from '@/platform/messages'
import { onBack, onUnload, usePage } from '@/platform/pages/page'
import type { PackageItem } from './package'

/** Buys some units of a package in a sheet on its own page, and stays there. */
export function usePurchase(sold: () => PackageItem | undefined) {
  const page = usePage<'pages/module_utterance/package_details'>()
  const isOpen = ref(false)
  /** Whether the person may buy it at all: asked at each opening, before there is a price. */
  const access = ref<'loading' | 'ready' | 'failed'>('loading')

  const chosen = ref<number>()
  const least = computed(() => sold()?.pc_num || 1)
  const count = computed({ get: () => chosen.value ?? least.value, set: (next) => (chosen.value = next) })
  const units = () => ({ purchase_num: count.value, pc_num: count.value })

  const { shown, coupons, choose, ...offered } = useOffer(
    () => ({ service_id: sold()?.id ?? '', units: units() }),
    () => reset(),
  )
  const state = computed(() => (access.value === 'ready' ? offered.state.value : access.value))
  const offer = computed(() => (access.value === 'ready' ? offered.offer.value : undefined))
  const { methods, method, reset } = useMethods(() => ({ isShort: true }))

  const { stage, pay } = usePayment<OrderFields>({
    name: `package ${page.query.id}`,
    readStatus: readOrderStatus,
    wayBack: { pay_back: 'packageDetails' },
    price: () => offer.value?.pay_price,
    takeUp({ coupon_id, purchase_num }, by) {
      chosen.value = Number(purchase_num) || undefined
      offered.takeUp(coupon_id)
      method.value = by
    },
    async placeOrder(fields) {
      if (!(await offered.isAsShown())) return
      const reply = await api.POSTORDERCREATE(fields, { order_id: 'text!' })
      return hasSucceeded(reply) ? { order_sn: reply.data.order_id, payTWtype: 1, service_id: sold()?.id } : undefined
    },
    onShort: close,
    onPaid() {
      close()
      forgetWayBack()
      showToast('支付成功!')
    },
  })
  onUnload(forgetWayBack)

  async function open() {
    if (!sold() || !(await $user.loginModal())) return
    isOpen.value = true
    await prepare()
  }

  function close() {
    outdate()
    isOpen.value = false
  }

  onBack(() => {
    if (!isOpen.value) return false
    close()
    return true
  })

  const [prepare, outdate] = newestQuestion(async (isNewest) => {
    access.value = 'loading'
    const mayBuy = await askAccess()
    if (!isNewest()) return
    if (mayBuy === false) return close()
    access.value = mayBuy ? 'ready' : 'failed'
    if (mayBuy) await offered.load()
  })

  /** False when the service refuses, nothing when it could not be asked. The person has been told. */
  async function askAccess() {
    const item = sold()
    if (!item) return
    const reply = await api.GETCHATMARKVERIFY({ tid: $user.userinfo.id, fid: item.uid ?? '' }, { mark_id: 'value' })
    if (!hasSucceeded(reply)) return
    const { mark_id } = reply.data
    if (mark_id) return checkOrderV({ service_id: item.id, mark_id, order_type: item.type }, page.path)
    showToast('获取数据错误')
  }

  async function setCount(next: number) {
    count.value = next
    if (access.value === 'ready') await offered.recount()
  }

  function submit() {
    if (!offer.value) return state.value === 'failed' && prepare()
    return pay(method.value, {
      ...orderFields(),
      ...units(),
      phone: offer.value.placing_phone,
      service_id: sold()?.id ?? '',
      coupon_id: coupons.chosen?.id ?? '',
    })
  }

  return reactive({
    ...{ isOpen, open, close, state, offer, shown, coupons, choose },
    ...{ least, count, setCount, methods, method, stage, submit },
  })
}

export type Purchase = ReturnType<typeof usePurchase>
