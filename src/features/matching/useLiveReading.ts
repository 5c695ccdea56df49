import { watch } from 'vue'
import type { FrameEvents } from '@/common/events'
import { $store } from '@/common/store'
import { anew } from '@/common/use/anew'
import { leavePage } from '@/common/use/leavePage'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onShow, usePage } from '@/platform/pages/page'

/** So much longer after each failure: a service that refuses says why every time. */
const RETRY_MS = 2000

/**
 * For pages on which somebody waits for news: reads at every show, at these events, after every new connection, and
 * again when nothing came. `read` answers with anything truthy once it has the news. Only for people with a session:
 * who comes back from the log-in without one is let go.
 */
export function useLiveReading(read: () => Promise<unknown>, news: (keyof FrameEvents)[]) {
  const page = usePage()
  const { listen, timeout } = usePageScope()
  let isSignInOffered = false
  let failures = 0
  let forgetRetry = () => {}

  const readNow = anew(async () => {
    forgetRetry()
    const isRead = Boolean(await read())
    failures = isRead ? 0 : failures + 1
    if (!isRead) forgetRetry = timeout(readIfSeen, RETRY_MS * failures)
    return isRead
  })

  function readIfSeen() {
    if (page.visible.value && $user.token) readNow()
  }

  onShow(() => {
    if ($user.token) {
      isSignInOffered = false
      readNow()
    } else if (isSignInOffered) leavePage()
    else $user.loginModal()
    isSignInOffered ||= !$user.token
  })
  // Who ends a session offers the log-in.
  listen('tuichuToken', () => {
    isSignInOffered = true
  })
  for (const event of news) listen(event, readIfSeen)
  // What was told while the connection was down has been lost.
  watch(() => $store.client_id, readIfSeen)

  return readNow
}
