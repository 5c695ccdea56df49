import { setForeground } from '@/platform/app'
import type { Push, PushExtras, PushListeners, SystemMessage } from '@/platform/vendors/push'
import PushBanner from './PushBanner.vue'
import { phone } from './phone'
import { present } from './present'

const CONNECTING_MS = 300

let listeners: PushListeners | undefined

export const push: Push = {
  start(given) {
    if (phone.platform === 'web') return
    listeners = given
    setTimeout(() => given.connection(true), CONNECTING_MS)
  },
  setAlias() {},
  getRegistrationID: async () => (listeners ? `local-${phone.platform}` : ''),
  getClientId: async () => (phone.platform === 'web' ? '' : `client-${phone.platform}`),
  async createLocalNotification({ title, content, payload }) {
    if (await present(PushBanner, { title, content }, false)) deliver({ type: 'click', payload })
  },
  bringToFront() {
    setForeground(true)
  },
}

export interface Arrival {
  /** A notification of the service: it arrives, or was tapped. */
  extras?: PushExtras
  tapped?: boolean
  /** A message of the phone system's own push; a text is the page that a tapped one leads to. */
  system?: SystemMessage | string
}

/** Plays the notification service: `velqa.push(…)`. */
export function receive({ extras, tapped = false, system }: Arrival) {
  if (!listeners) throw new Error('This window has no push: it pretends to be a browser, or has not started yet.')
  if (system !== undefined) return deliver(typeof system === 'string' ? tapOn(system) : system)
  if (Number(extras?.push_type) === 4) return listeners.customMessage({ extras })
  if (tapped) setForeground(true)
  listeners.notification({ notificationEventType: tapped ? 'notificationOpened' : 'notificationArrived', extras })
}

const tapOn = (path: string): SystemMessage => ({
  type: 'click',
  payload: phone.platform === 'ios' ? { payload: path } : path,
})

function deliver(message: SystemMessage) {
  if (message.type === 'click') setForeground(true)
  listeners?.systemMessage(message)
}
