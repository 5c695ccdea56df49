import { ref, watch } from 'vue'
import { hearWhile } from '@/common/api/endpoint'
import { loginModal } from '@/common/user/account'
import { session } from '@/common/user/state'
import { onLoad, onShow } from '@/platform/pages/page'
import type { LoadState } from '@/platform/pages/state'
import { newestAnswer } from './newest'
import { onReconnect } from './onReconnect'
import { useRereading } from './useRereading'
import { useSending } from './useSending'

interface Options {
  /** Only signed-in people have it: without a session nothing is read, and the page offers the log-in. */
  needsLogin?: boolean
  /** Read again at every show. The page keeps showing the old content until the new one has come. */
  isLive?: boolean
  /** A name for what the page changes with `send`. While another page is sending it, this one waits, and then reads it. */
  sends?: string
}

/**
 * For pages that are nothing without what they read: `<PageFrame :state @retry="load">`. `read` answers with anything
 * truthy once it is there. What did not come is read again as soon as the network is back, and at the next show, as is
 * what came for another session. `read` begins with its requests: what was asked for before the last `load()`, or before an
 * answer that is here already, does not reach it. So whoever changes on the page what `read` brings calls `load()` then.
 */
export function usePageLoad(read: () => Promise<unknown>, { needsLogin = false, isLive = false, sends }: Options = {}) {
  const state = ref<LoadState>('loading')
  const rereading = useRereading()
  const lacksLogin = () => (needsLogin && !session.token) || rereading.lacksLogin()
  const { isElsewhere, send } = useSending(sends)

  const [readAgain, outdate] = newestAnswer(async (isWanted) => {
    if (isElsewhere.value) {
      state.value = 'sending'
      return
    }
    if (state.value !== 'ready') state.value = 'loading'
    rereading.begin()
    const isThere = !lacksLogin() && (await hearWhile(isWanted, read).catch(console.warn))
    if (!isWanted()) return
    if (isThere) state.value = 'ready'
    else if (state.value === 'loading') state.value = lacksLogin() ? 'signedOut' : 'failed'
    return isThere
  })
  /** What is on its way already was asked for before whatever has led here. */
  function load() {
    outdate()
    return readAgain()
  }
  onLoad(load)
  watch(isElsewhere, (isNow) => isNow || load())

  onShow(() => {
    if (needsLogin && !session.token) shut()
    else if (rereading.hasNewSession() || state.value === 'failed') load()
    else if (isLive && state.value === 'ready') readAgain()
  })
  onReconnect(() => state.value === 'failed' && load())

  function shut() {
    outdate()
    state.value = 'signedOut'
  }

  return {
    state,
    send,

    /** Once more: the page offers it where something is missing. */
    async load() {
      if (state.value !== 'signedOut' || (await loginModal())) await load()
    },
  }
}
