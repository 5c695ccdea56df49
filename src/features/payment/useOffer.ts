import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { Units } from '@/common/api/coupon'
import { hasSucceeded } from '@/common/api/success'
import { $user } from '@/common/user'
import { onShow } from '@/platform/pages/page'
import { OrderConfirm, PayCoupon } from './offer'
import { isSamePrice } from './price'

interface Wanted {
  service_id: number | string
  /** Empty when it is not sold by count. */
  units: Units
}

/**
 * What the service offers for the wanted count: the person's coupons, and with the chosen one the price. Only an offer
 * that stands (`offer`) can be paid; `shown` may still be the last one. `onChange`: the person takes another count or
 * coupon.
 */
export function useOffer(wanted: () => Wanted, onChange: () => void) {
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

  /** Until the coupons have been read once, a change of the count reads them, too. */
  let isListed = false

  /** The person has taken a coupon or left it out. */
  let isOwnChoice = false

  /** Reads coupons and price afresh. The service proposes a coupon; an own choice holds as long as it can be used. */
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
    const former = coupons.usable.find(({ id }) => id === coupons.chosen?.id)
    if (coupons.chosen && !former) isOwnChoice = false
    coupons.chosen = isOwnChoice ? former : coupons.usable.findLast((one) => one.is_select)
    await confirm(own)
  }

  /** The chosen coupon, tapped again, is left out. */
  function choose(coupon: PayCoupon) {
    onChange()
    isOwnChoice = true
    coupons.chosen = coupon.id === coupons.chosen?.id ? undefined : coupon
    return confirm(begin())
  }

  /** Another count, with the coupon that was chosen. */
  function recount() {
    onChange()
    return isListed ? confirm(begin()) : load()
  }

  /** Takes up the coupon that the person had chosen before the app was reloaded; `load` then finds it. */
  function takeUp(id: unknown) {
    isOwnChoice = true
    coupons.chosen = id ? ({ id } as PayCoupon) : undefined
  }

  /** Another count, with the coupon that the service proposes for it. */
  function beginAnew() {
    onChange()
    isOwnChoice = false
    return load()
  }

  /** Whether the price is still the one on the screen. Asked before anything is ordered. */
  async function isAsShown() {
    const reply = await ask()
    if (!hasSucceeded(reply)) return false
    const seen = shown.value?.pay_price
    shown.value = reply.data
    return isSamePrice(seen, reply.data.pay_price)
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

  // The person may be back from the log-in page.
  onShow(() => {
    if (state.value === 'failed' && $user.token) load()
  })

  return { state, offer, shown, coupons, load, choose, recount, beginAnew, takeUp, isAsShown }
}
