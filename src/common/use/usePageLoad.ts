import { ref } from 'vue'
import { onLoad } from '@/platform/pages/page'

/**
 * For pages that are nothing without what they read: `<PageFrame :state @retry="load">`. `read` answers with anything
 * truthy once it is there.
 */
export function usePageLoad(read: () => Promise<unknown>) {
  const state = ref<'loading' | 'ready' | 'failed'>('loading')

  async function load() {
    state.value = 'loading'
    state.value = (await read()) ? 'ready' : 'failed'
  }
  onLoad(load)

  return { state, load }
}
