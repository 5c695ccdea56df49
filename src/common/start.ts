import { app, onAppHide, onAppShow } from '@/platform/app'
import { network } from '@/platform/device/network'
import { events } from '@/platform/events'
import { whenIdle } from '@/platform/idle'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { retryPictures } from '@/platform/view/pictures'
import { setImageHost } from '@/platform/view/richText'
import { appConfig } from '@/settings'
import { setupHttpClient } from './api/client'
import { startPush } from './push'
import { isNeverStored, isWindowKey, runKeys } from './storageKeys'
import { $store } from './store'
import { lose, reconne } from './store/socket'
import { $user } from './user'
import { restoreSession } from './user/account'
import { followOtherWindows } from './user/otherWindows'

/**
 * Restores the session and watches over it from now on. Runs once, before the first page; what that page is going to ask
 * for is asked before all else. False when the app starts once more instead: until then nobody is known to be signed in.
 */
export function launch(askFirst = () => {}) {
  storage.keepInWindow(isWindowKey)
  storage.keepUnsaved(isNeverStored)
  setupHttpClient({ session: $user, store: $store, pages })
  if (isOutdated()) {
    app.restart()
    return false
  }

  forgetLastRun()
  restoreSession()
  askFirst()
  setImageHost(appConfig.imgUrl)
  retryPictures()
  events.on('tuichuToken', () => $store.Close())
  $user.__init()
  followOtherWindows()
  startPush()

  network.onChange(followNetwork)
  onAppShow(() => {
    reportPresence()
    comeToFront()
    $user.determineGetsystem()
    refreshMessages()
  })
  onAppHide(() => $user.appsystemInit(1))
  comeToFront()
  // The page's own requests go first.
  whenIdle(() => app.isForeground && reportPresence())
  return true
}

function reportPresence() {
  $user.appsystemInit(2)
  if (!$user.token) return
  $user.getWebsocketisOnline(1)
  if ($user.is_ios) $user.restore()
}

function comeToFront() {
  // Allows screenshots. Pages that forbid them do so at each show of their own.
  if (!$user.is_ios) $user.setScreenShotEnable(true)
  app.setBadge(0)
  whenIdle(rememberWindow)
}

function rememberWindow() {
  const safeTop = getComputedStyle(document.documentElement).getPropertyValue('--safe-top')
  storage.set('windowstatusBarHeight', Number.parseFloat(safeTop) || 0)
  storage.set('windowWidth', innerWidth)
  storage.set('windowHeight', innerHeight)
}

/** Whatever came while the app was away is read now. */
function refreshMessages() {
  if (pages.isTop('pages/module_utterance/chat')) events.emit('module_utterance_chat_refresh', {})
  else if (pages.top) events.emit('module_utterance_chat_recommended', {})
}

function followNetwork() {
  if (network.isConnected) {
    if ($user.token) reconne()
    return
  }
  lose()
  if (pages.isTop('pages/module_utterance/roomQn')) showToast('当前无法连接网络，可检查网络设置是否正常')
}

/** After an update the app starts once more, so that nothing of the old one is left. */
function isOutdated() {
  const version = storage.get('widgetInfoversion')
  const address = storage.get('widgetInUrl')
  const isSame = version
    ? withoutFirstPoint(String(version)) === withoutFirstPoint(app.version)
    : address === appConfig.apiUrl
  if (isSame) return false
  storage.set('widgetInfoversion', app.version)
  storage.set('widgetInUrl', appConfig.apiUrl)
  return Boolean(version || address)
}

const withoutFirstPoint = (version: string) => version.replace('.', '')

/** Pop-ups show once a run, some of them only a while after its start; no match outlives it. */
function forgetLastRun() {
  for (const key of runKeys) storage.remove(key)
  for (const key of ['experience_time', 'Invitation_time', 'qts_pup_time'] as const) storage.set(key, Date.now())
  storage.set('isChannelName', '')
  storage.set('is_getOldUserReturnList', 0)
  if (!storage.get('Xuid')) storage.set('Xuid', Math.floor(Math.random() * 100) + 1)
}
