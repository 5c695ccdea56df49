import { isPublic } from '@/common/api/outcome'
import { isNeverStored, isPhoneKey, isWindowKey } from '@/common/storageKeys'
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
import { claimPages, leavePages } from './leftPages'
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

  if (token) {
    leaveSession()
    leavePages(Number(userinfo.id))
    const isOwn = (key: string) => (isWindowKey(key) && !isPhoneKey(key)) || isNeverStored(key)
    for (const key of storage.keys()) if (isOwn(key)) storage.remove(key)
  }
  if (!restoreSession()) {
    if (token) leave(userinfo.id)
    return
  }

  claimPages(Number(session.userinfo.id))
  appConfig.loginModal = false
  // This message was about the log-in in the other window.
  if (store.is_tokenPop) dismissDialog()
  Close()
  Open()
  events.emit('joinedSession', {})
}

/**
 * The session has ended in another window: after an expired one the person can return to their pages, else these close.
 */
function leave(person?: number) {
  if (!isAwaited(person)) claimPages(0)
  else if (pages.top && !isPublic(pages.top.path) && !pages.isTop('pages/login/login')) pages.push('pages/login/login')
}
