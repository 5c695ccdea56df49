import { version } from '../../package.json'
import { storage } from './storage'

const agent = navigator.userAgent
const showHandlers: (() => void)[] = []
const hideHandlers: (() => void)[] = []
const followers: ((isForeground: boolean) => void)[] = []

/** The running app and what it runs on. */
export const app = {
  platform: 'web' as 'android' | 'ios' | 'web',
  isDesktop: !/Mobile|Android|iPhone|iPad/i.test(agent),
  insideWechat: /MicroMessenger/i.test(agent),
  version,
  /** The store through which this install came; empty when there is none. */
  channel: '',
  isForeground: true,

  /** Whether the person has agreed to the privacy terms on this phone. */
  get hasConsent() {
    return storage.get('hasConsent') === true
  },
  giveConsent() {
    storage.set('hasConsent', true)
  },

  restart() {
    location.reload()
  },
  quit() {
    window.close()
  },
  /** A browser's window cannot be sent away; a phone shows its home screen. */
  toBackground() {},
  /** The number on the app's icon; 0 removes it. */
  setBadge(count: number) {
    navigator.setAppBadge?.(count).catch(() => {})
  },
}

/** Runs at every return to the foreground, before the pages hear of it. The first show belongs to the launch. */
export const onAppShow = (handler: () => void) => void showHandlers.push(handler)
export const onAppHide = (handler: () => void) => void hideHandlers.push(handler)

/** For the page stack: runs after the app's own handlers. */
export const followApp = (follower: (isForeground: boolean) => void) => void followers.push(follower)

export function setForeground(isForeground: boolean) {
  if (isForeground === app.isForeground) return
  app.isForeground = isForeground
  for (const handler of isForeground ? showHandlers : hideHandlers) handler()
  for (const follower of followers) follower(isForeground)
}

document.addEventListener('visibilitychange', () => setForeground(document.visibilityState === 'visible'))
