import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import type { Shape } from '@/common/api/shape'
import { $store } from '@/common/store'
import { together } from '@/common/use/together'
import { usePageScope } from '@/common/use/usePageScope'
import { readViewer } from '@/common/use/viewer'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { useTabPage } from '@/features/tabs/useTabPage'
import { Figures } from '@/features/wallet/figures'
import { Advert, shownAdverts } from '@/features/web/links'
import { showModal } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { appConfig } from '@/settings'
import { type Counter, countersFor, type MenuEntry, menuFor, ORDER_TAKING } from './menu'
import { textOf, useOrderTaking } from './orderTaking'

const Switches = {
  join_us: 'flag',
  business_cooperation: 'flag',
  my_teen_pop: 'flag',
  new_welfare: { status: 'flag', icon: 'text?', title: 'text?' },
} satisfies Shape

const USER_ADVERTS = 20
const TRAINING = 16

/** The person's own tab. What the session knows is drawn at once; each answer brings its part up to date. */
export function useMe() {
  const page = usePage()
  const { listen } = usePageScope()
  const orderTaking = useOrderTaking(() => tab.pointsNotice.value !== '')
  const isSignedIn = computed(() => Boolean($user.token))

  /** Fans, visitors and the like. Undefined until the service answers, so that nobody reads 0 meanwhile. */
  const counts = shallowRef<Record<string, unknown>>()
  const switches = shallowRef<{
    join_us?: boolean
    business_cooperation?: boolean
    my_teen_pop?: boolean
    new_welfare?: { status?: boolean; icon?: string; title?: string }
  }>({})
  const banners = shallowRef<Advert[]>()
  const figures = shallowRef<{ money?: unknown; money_rank?: unknown; num?: unknown; count_rank?: unknown }>()
  const coupon = shallowRef<{ price_text?: string; endsAt: number }>()
  /** A message of the service is on the screen: the notice about points waits. */
  const isTelling = ref(false)

  const load = together(async () => {
    const parts = readParts()
    await Promise.all([readPerson(parts), readCoupon(), tellMessages()])
    orderTaking.plan()
  })
  const tab = useTabPage({ tag: 'my', show: load, refresh: load })

  /** What depends on whether somebody listens. */
  const readParts = () => Promise.all([readSwitches().then(readBanners), readFigures()])

  async function readPerson(parts: Promise<unknown>) {
    const { token, isListener } = $user
    const data = await readViewer()
    if (data && token === $user.token) counts.value = data
    await parts
    // An accepted application changes all of it.
    if ($user.isListener !== isListener) await readParts()
  }

  async function readSwitches() {
    const { message_type: client_type, versions, userinfo } = $user
    const environment = appConfig.isLocal === 1 ? 'dev' : 'master'
    const identity_id = isSignedIn.value ? userinfo.identity_id : ''
    const fields = { client_type, environment, versions, identity_id, path: 'pages/my/my' }
    const reply = await InitialRequest(api.POSTSYSTEM, fields, Switches)
    if (reply?.data) switches.value = { ...switches.value, ...reply.data }
  }

  async function readBanners() {
    if ($user.isListener) {
      const reply = await InitialRequest(api.POSTHOMEBANNER, { cate_id: TRAINING, ...sinceWhen() }, [Advert])
      banners.value = shownAdverts(reply, banners.value)
    } else if ($user.match_switch && $store.match_switch) {
      const fields = {
        type: USER_ADVERTS,
        client_type: $user.message_type,
        app_version: $user.versions,
        ...sinceWhen(),
      }
      const reply = await InitialRequest(api.listAdverts, fields, [Advert])
      banners.value = shownAdverts(reply, banners.value)
    } else banners.value ??= []
  }

  async function readFigures() {
    if (!$user.isListener) return
    const reply = await whileSignedIn(
      InitialRequest(api.POSTOPERATINGS, { type: 1, from_id: $user.userinfo.id }, Figures),
    )
    if (reply?.data) figures.value = reply.data
  }

  async function readCoupon() {
    if (!isSignedIn.value || hasExpired) return
    const reply = await whileSignedIn(
      InitialRequest(api.POSTMESSAGEREMIND, {}, { countdown: 'count', price_text: 'text?' }),
    )
    if (!reply?.data) return
    const { countdown, price_text } = reply.data
    coupon.value = countdown ? { price_text, endsAt: Date.now() + countdown * 1000 } : undefined
  }

  /** The service sends each message once: those that came after the person left the tab are shown at its next show. */
  let untold: string[] = []
  async function tellMessages() {
    if (!isSignedIn.value) return
    const reply = await whileSignedIn(api.POSTUSERMSGLIST({}, [{ msg: 'text!' }]))
    if (reply?.data) untold.push(...reply.data.map(({ msg }) => msg))
    if (isTelling.value) return
    isTelling.value = true
    while (page.visible.value && untold.length) {
      await showModal({ title: '温馨提示', content: untold.shift() ?? '', showCancel: false })
    }
    isTelling.value = false
  }

  listen('tuichuToken', () => {
    counts.value = undefined
    untold = []
    figures.value = coupon.value = banners.value = undefined
  })

  const identity = computed(() => (isSignedIn.value ? Number($user.userinfo.identity_id) || 0 : 0))

  const me = reactive({
    isSignedIn,
    identity,
    isTelling,
    banners: computed(() => ($store.hide_payment_ios ? [] : banners.value)),
    welfare: computed(() => switches.value.new_welfare),
    coupon,
    hasNews: computed(() => Number(counts.value?.red_point) === 1),

    counters: computed(() =>
      countersFor(identity.value > 0).map((counter) => ({
        ...counter,
        val: isSignedIn.value && !counts.value ? undefined : Number(counts.value?.[counter.count]) || 0,
      })),
    ),
    menu: computed(() => {
      const { hide_payment_ios: hidesPayment, join_us, business_cooperation, my_teen_pop } = $store
      const isRisky = Boolean($user.userinfo.is_risk)
      const known = { join_us, business_cooperation, my_teen_pop, ...switches.value }
      return menuFor({ identity: identity.value, isRisky, hidesPayment, ...known })
    }),
    /** A store's listeners are measured elsewhere. Without figures yet, their place is kept. */
    figures: computed(() => {
      const { shop } = $user.userinfo
      const hasNoStore = Array.isArray(shop) && !shop.length
      return identity.value && hasNoStore && !$store.hide_payment_ios ? (figures.value ?? {}) : undefined
    }),

    noteOf: ({ id, note }: MenuEntry) => (id === ORDER_TAKING ? textOf($user.userinfo.online_state) : note),

    tellWish: () => pages.push('pages/module_home/expectation', { expectationType: 1 }),

    async openCounter({ path, query }: Counter) {
      if (await $user.loginModal()) await pages.push(path, query)
    },

    async open({ id, path, site }: MenuEntry) {
      if (id === ORDER_TAKING) return orderTaking.open()
      if (!(await $user.loginModal())) return
      if (path) return pages.push(path)
      const host = appConfig.isLocal === 2 ? appConfig.shareUrl : appConfig.devShareUrl
      return pages.push('pages/home/webview', { src: `${host}/pages/${site}` })
    },

    endCoupon() {
      hasExpired = true
      coupon.value = undefined
    },
  })
  return { me, tab, orderTaking }
}

export type Me = ReturnType<typeof useMe>['me']

/** A coupon reminder that has run out does not come back in this run of the app. */
let hasExpired = false
