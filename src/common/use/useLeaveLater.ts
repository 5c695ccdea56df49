import { onShow, onUnload, usePage } from '@/platform/pages/page'
import { leavePage } from './leavePage'

/**
 * "Toast, then leave", for a page that has done its work. One that is covered by then, as by a call, leaves when it is
 * seen again. Await it inside a `useOneAtATime` action and the button stays busy until the page has gone.
 */
export function useLeaveLater() {
  const page = usePage()
  let latest = 0
  let isGone = false
  let stopWaiting = () => {}
  onShow(() => stopWaiting())
  onUnload(() => {
    isGone = true
    stopWaiting()
  })

  return async function leaveLater(go: () => unknown = leavePage, ms = 1000) {
    const own = ++latest
    stopWaiting()
    await new Promise((done) => setTimeout(done, ms))
    if (own === latest && !page.isTop() && !isGone)
      await new Promise<void>((done) => {
        stopWaiting = done
      })
    if (own === latest && page.isTop()) await go()
  }
}
