import { setForeground } from '@/platform/app'
import { phone } from '@/platform/standin/phone'
import { present } from '@/platform/view/present'
import type { Push, PushExtras, PushListeners, SystemMessage } from '.'
import PushBanner from './PushBanner.vue'

const CONNECTING_MS = 300

let listeners: PushListeners | undefined
let isConnected = false

export const push: Push = {
  async start(given) {
    listeners = given
    setTimeout(() => {
      isConnected = true
      given.connection(true)
    }, CONNECTING_MS)
  },
  async setAlias() {},
  getRegistrationID: async () => (isConnected ? `local-${phone.platform}` : undefined),
  getClientId: async () => `client-${phone.platform}`,
  async createLocalNotification({ title, content, payload }) {
    if (await present(PushBanner, { title, content }, false)) deliver({ type: 'click', payload })
  },
  async bringToFront() {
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
