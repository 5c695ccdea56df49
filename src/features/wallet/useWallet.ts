import { computed, reactive, ref, shallowRef } from 'vue'
import { readAs, shape } from '@/common/api/shape'
import { $store } from '@/common/store'
import { onReconnect } from '@/common/use/onReconnect'
import { usePageLoad } from '@/common/use/usePageLoad'
import { readViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import type { UserInfo } from '@/common/user/types'
import { onShow } from '@/platform/pages/page'

const Shop = shape({
  is_administrator: 'flag',
  /** What it has earned, in yuan. */
  balance: 'value',
})

export function useWallet() {
  const { state, load } = usePageLoad($store.getWallet, { needsLogin: true, isLive: true })

  /** As the service has just told; until then what the session knows. */
  const told = shallowRef<Partial<UserInfo>>()
  const isAsking = ref(false)
  async function readOwner() {
    isAsking.value = true
    const data = await readViewer()
    isAsking.value = false
    if (data?.user) told.value = data.user
  }
  onShow(() => $user.token && readOwner())

  const shop = computed(() => {
    const { shop } = told.value ?? $user.userinfo
    return Array.isArray(shop) ? undefined : readAs(Shop, shop)
  })
  /** Whose income is shown beneath the coins: the listener's own, or that of a store for whoever runs it. */
  const earner = computed(() => {
    if (!$user.isListener || $store.hide_payment_ios) return
    if (shop.value) return shop.value.is_administrator ? 'store' : undefined
    if (told.value || $user.userinfo.shop) return 'listener'
    return isAsking.value ? undefined : 'unknown'
  })
  onReconnect(() => earner.value === 'unknown' && readOwner())

  return reactive({
    // Drawn at once if another page has just read the wallet.
    state: computed(() => (state.value === 'loading' && $store.wallet.money !== undefined ? 'ready' : state.value)),
    load,
    readOwner,
    shop,
    earner,
  })
}
