import { $user } from '@/common/user'
import { onHide, onShow, onUnload } from '@/platform/pages/page'

/** Reports how long the page is looked at, each time it is left. `address` is its short path with its present query. */
export function usePageStay(address: () => string) {
  let shownAt = 0

  onShow(() => {
    shownAt = Date.now()
  })

  function report() {
    if (shownAt) $user.createPageVisitorTime(address(), shownAt)
    shownAt = 0
  }
  onHide(report)
  onUnload(report)
}
