import { watch } from 'vue'
import type { FrameEvents } from '@/common/events'
import { $store } from '@/common/store'
import { anew } from '@/common/use/anew'
import { leavePage } from '@/common/use/leavePage'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onShow, usePage } from '@/platform/pages/page'

/** Each failure adds this to the pause before the next attempt: a service that refuses shows a toast every time. */
const RETRY_MS = 2000

/**
 * For pages on which a person waits for news: reads at every show, at the events in `news`, after every new connection,
 * and again after a failure. `read` resolves to something truthy once it has the news. Whoever is not signed in is led
 * to the log-in, and home if they come back without one.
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
  // Whatever ended the session has opened the log-in page already.
  listen('tuichuToken', () => {
    isSignInOffered = true
  })
  for (const event of news) listen(event, readIfSeen)
  // Frames that were sent while the connection was down are lost.
  watch(() => $store.client_id, readIfSeen)

  return readNow
}
