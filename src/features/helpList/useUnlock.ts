import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { type Shaped, shape } from '@/common/api/shape'
import { $store } from '@/common/store'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onShow, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import type { LoadState } from '@/platform/pages/state'
import { storage } from '@/platform/storage'

/** So long the list is open for its price. */
const Term = shape({ id: 'id', title: 'text', day: 'number!', price: 'number!', discount: 'text?' })
export type Term = Shaped<typeof Term>

const RETRY_MS = 3000

/** Whether a listener has paid for the list of those who ask for help. Unknown until the service has answered. */
export async function hasAccess() {
  if (!$user.getToken()) return
  const reply = await InitialRequest(api.POSTHELPISORDER, {}, { is_vip_order: 'flag' })
  return reply?.data && Boolean(reply.data.is_vip_order)
}

/** The lock on that list, and what opens it. */
export function useUnlock() {
  const { timeout } = usePageScope()
  const { visible } = usePage()
  const isOpen = ref<boolean>()
  const hasFailed = ref(false)
  const terms = shallowRef<Term[]>()
  const chosen = ref(0)
  let cancelRetry = () => {}

  /** Asks again after a failure: a listener who has paid must not stand before the lock because one answer was lost. */
  async function load() {
    cancelRetry()
    const [access, goods] = await Promise.all([hasAccess(), readTerms()])
    isOpen.value = access ?? isOpen.value
    hasFailed.value = access === undefined
    if (goods) show(goods)
    const lacksNews = access === undefined || (!access && !goods)
    if (lacksNews && !isOpen.value && visible.value && $user.getToken()) cancelRetry = timeout(load, RETRY_MS)
  }

  /** The chosen one stays chosen, wherever it stands now. */
  function show(goods: Term[]) {
    const former = terms.value?.[chosen.value]?.id
    terms.value = goods
    chosen.value = Math.max(
      0,
      goods.findIndex(({ id }) => id === former),
    )
  }

  async function readTerms() {
    if (isOpen.value || !$user.getToken()) return terms.value
    const reply = await InitialRequest(api.POSTHELPGOODS, {}, [Term])
    return reply?.data
  }

  onShow(load)

  return reactive({
    /** The list is not shown before the service has said whether the listener may see it. */
    state: computed((): LoadState => {
      if (isOpen.value !== undefined || $store.hide_payment_ios) return 'ready'
      return hasFailed.value ? 'failed' : 'loading'
    }),
    isLocked: computed(() => isOpen.value === false && !$store.hide_payment_ios),
    terms,
    chosen,
    load,

    buy() {
      const term = terms.value?.[chosen.value]
      if (!term) return load()
      const { uid, id } = $user.userinfo
      storage.set('pay_back', 'utterance')
      return pages.push('pages/module_utterance/paymentV', {
        uid: uid ?? '',
        fid: id,
        cate: 'JSBZY',
        type: 'JSBZY',
        money: term.price,
        goods_id: term.id,
        day: term.day,
        pc_num: 1,
      })
    },
  })
}
