import { ref } from 'vue'
import { session } from '@/common/user/state'
import { onLoad, onShow } from '@/platform/pages/page'

/**
 * For pages that are nothing without what they read: `<PageFrame :state @retry="load">`. `read` answers with anything
 * truthy once it is there.
 */
export function usePageLoad(read: () => Promise<unknown>) {
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  /** With this session it was read. */
  let token = session.token
  let round = 0

  async function load() {
    const own = ++round
    token = session.token
    state.value = 'loading'
    const isThere = await read().catch(console.warn)
    if (own === round) state.value = isThere ? 'ready' : 'failed'
  }
  onLoad(load)
  // The network may have been missing, or a log-in.
  onShow(() => (state.value === 'failed' || token !== session.token) && load())

  return { state, load }
}
