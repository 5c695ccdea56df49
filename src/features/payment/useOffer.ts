import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { Units } from '@/common/api/coupon'
import { hasSucceeded } from '@/common/api/success'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { OrderConfirm, PayCoupon } from './offer'
import { toFen } from './price'

interface Wanted {
  service_id: number | string
  /** Empty when it is not sold by count. */
  units: Units
}

/**
 * What the service offers for the wanted count: the person's coupons, and with the chosen one the price. Only an offer
 * that stands (`offer`) can be paid; `shown` may still be the last one.
 */
export function useOffer(wanted: () => Wanted) {
  const coupons = reactive({
    usable: [] as PayCoupon[],
    unusable: [] as PayCoupon[],
    /** How many can be used, as the service counts. */
    count: 0,
    chosen: undefined as PayCoupon | undefined,
  })
  const shown = ref<OrderConfirm>()
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const offer = computed(() => (state.value === 'ready' ? shown.value : undefined))

  /** The newest load: what an earlier one brings is for another count or coupon. */
  let latest = 0

  /** The coupons have been read: until then whoever asks for another count needs them too. */
  let isListed = false

  /** Reads coupons and price afresh; the service proposes a coupon. */
  async function load() {
    const own = begin()
    isListed = false
    if (!(await $user.loginModal())) return fail()
    const { service_id, units } = wanted()
    const [usable, unusable] = await Promise.all(
      ([1, 2] as const).map((tab) =>
        api.POSTTCOUPONSLISTUSEV({ services_id: service_id, tab, ...units }, { list: [PayCoupon], be_used: 'number' }),
      ),
    )
    if (own !== latest) return
    if (!usable?.data?.list || !unusable?.data?.list) return fail()
    isListed = true
    coupons.usable = usable.data.list
    coupons.unusable = unusable.data.list
    coupons.count = usable.data.be_used ?? coupons.usable.length
    coupons.chosen = coupons.usable.findLast((one) => one.is_select)
    await confirm(own)
  }

  /** The chosen coupon, tapped again, is left out. */
  function choose(coupon: PayCoupon) {
    coupons.chosen = coupon.id === coupons.chosen?.id ? undefined : coupon
    return confirm(begin())
  }

  /** Another count, with the coupon that was chosen. */
  const recount = () => (isListed ? confirm(begin()) : load())

  /** Before anything is ordered: nobody pays a price that has changed since they read it. */
  async function isAsShown() {
    const reply = await ask()
    if (!hasSucceeded(reply)) return false
    if (toFen(reply.data.pay_price) === toFen(shown.value?.pay_price)) return true
    shown.value = reply.data
    showToast('价格有更新，请确认后再支付')
    return false
  }

  function ask() {
    const { service_id, units } = wanted()
    return api.POSTGETORDERCONFIRM({ service_id, coupon_id: coupons.chosen?.id ?? '', ...units }, OrderConfirm)
  }

  async function confirm(own: number) {
    const reply = await ask()
    if (own !== latest) return
    if (!reply?.data) return fail()
    shown.value = reply.data
    state.value = 'ready'
  }

  function begin() {
    state.value = 'loading'
    return ++latest
  }
  function fail() {
    state.value = 'failed'
  }

  // Who had to sign in comes back to it.
  onShow(() => {
    if (state.value === 'failed' && $user.token) load()
  })

  return { state, offer, shown, coupons, load, choose, recount, isAsShown }
}
