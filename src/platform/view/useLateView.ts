import { type Component, onMounted, onUnmounted, shallowRef } from 'vue'
import { whenIdle } from '@/platform/idle'

const RETRY_MS = 5000

/** What a page does not show at first and what is large: its code comes once the page stands, at the latest with the network. */
export function useLateView<View extends Component>(load: () => Promise<{ default: View }>) {
  const view = shallowRef<View>()
  let cancel = () => {}

  async function fetch() {
    try {
      view.value = (await load()).default
    } catch {
      const timer = setTimeout(fetch, RETRY_MS)
      cancel = () => clearTimeout(timer)
    }
  }
  onMounted(() => {
    cancel = whenIdle(fetch)
  })
  onUnmounted(() => cancel())
  return view
}
