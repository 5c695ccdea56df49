import { ref } from 'vue'
import { loginModal } from '@/common/user/account'
import { session } from '@/common/user/state'
import { onLoad, onShow } from '@/platform/pages/page'
import type { LoadState } from '@/platform/pages/state'
import { newest } from './newest'
import { onReconnect } from './onReconnect'
import { useRereading } from './useRereading'

interface Options {
  /** Only signed-in people have it: without a session nothing is read, and the page offers the log-in. */
  needsLogin?: boolean
  /** Read again at every show. The page keeps showing the old content until the new one has come. */
  isLive?: boolean
}

/**
 * For pages that are nothing without what they read: `<PageFrame :state @retry="load">`. `read` answers with anything
 * truthy once it is there. What did not come is read again as soon as the network is back, and at the next show, as is
 * what came for another session.
 */
export function usePageLoad(read: () => Promise<unknown>, { needsLogin = false, isLive = false }: Options = {}) {
  const state = ref<LoadState>('loading')
  const rereading = useRereading()
  const lacksLogin = () => (needsLogin && !session.token) || rereading.lacksLogin()

  const [load, outdate] = newest(async (isNewest) => {
    if (state.value !== 'ready') state.value = 'loading'
    rereading.begin()
    const isThere = !lacksLogin() && (await read().catch(console.warn))
    if (!isNewest()) return
    if (isThere) state.value = 'ready'
    else if (state.value === 'loading') state.value = lacksLogin() ? 'signedOut' : 'failed'
  })
  onLoad(load)

  onShow(() => {
    if (needsLogin && !session.token) shut()
    else if (rereading.hasNewSession() || state.value === 'failed' || (isLive && state.value === 'ready')) load()
  })
  onReconnect(() => state.value === 'failed' && load())

  function shut() {
    outdate()
    state.value = 'signedOut'
  }

  return {
    state,

    /** Once more: the page offers it where something is missing. */
    async load() {
      if (state.value !== 'signedOut' || (await loginModal())) await load()
    },
  }
}
