import * as messages from '@/platform/messages'

const CLOSE_LATER_MS = 1000

let endLoading = () => {}

export function showToast(title = '', hasIcon = true) {
  messages.showToast(title, { icon: hasIcon ? 'success' : 'none', mask: true })
}

/** Shows only when the second argument is true. */
export function showLoading(title = '加载中', isShown = false) {
  if (isShown) endLoading = messages.showLoading(title, { mask: true })
}

/** Ends the overlay that shows now, after a second or at once; one that opens meanwhile stays. */
export function hideLoading(isLater = true) {
  if (isLater) setTimeout(endLoading, CLOSE_LATER_MS)
  else messages.hideLoading()
}
