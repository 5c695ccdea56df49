import { isPublic } from '@/common/api/outcome'
import { Close, Open } from '@/common/store/socket'
import { store } from '@/common/store/state'
import { onAppShow } from '@/platform/app'
import { events } from '@/platform/events'
import { dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { leaveSession, restoreSession } from './account'
import { isAwaited } from './drafts'
import { session } from './state'

/** The windows of a browser share the phone's store: who signs in or out in one of them does so in all. */
export function followOtherWindows() {
  storage.onChangeElsewhere('token', follow)
  // A window that the browser had put to sleep was not told.
  onAppShow(follow)
}

function follow() {
  const { token, userinfo } = session
  if (token === (storage.get('token') ?? '')) return

  if (token) leaveSession()
  const isSignedIn = restoreSession()
  if (isSignedIn) {
    appConfig.loginModal = false
    // "Signed in elsewhere": it was here.
    if (store.is_tokenPop) dismissDialog()
    Close()
    Open()
    events.emit('joinedSession', {})
  }

  // Whoever has left took their pages along. One whose session has expired comes back to them.
  const isTheirs = !token || session.userinfo.id === userinfo.id || (!isSignedIn && isAwaited(userinfo.id))
  if (!isTheirs && !pages.stack.every(({ path }) => isPublic(path))) pages.relaunch('pages/home/home')
}
