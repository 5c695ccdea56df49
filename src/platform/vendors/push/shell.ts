import { JPush } from 'capacitor-plugin-jpush'
import { app } from '@/platform/app'
import { permissions } from '@/platform/device/permissions'
import { unavailable } from '@/platform/port'
import { phone } from '@/platform/shell/phone'
import type { Push, PushExtras } from '.'

const CONNECTING_MS = 2000
const RETRY_MS = 30_000

let alias: string | undefined
let id: string | undefined
let retry: ReturnType<typeof setTimeout> | undefined

/** Until somebody is signed in, the question would come between a log-in and the provider's app. */
let askNow = () => {}
const isSignedIn = new Promise<void>((resolve) => {
  askNow = resolve
})

export const push: Push = {
  async start(listeners, hasConsent) {
    if (!hasConsent) return
    const open = (extras: unknown) =>
      listeners.notification({ notificationEventType: 'notificationOpened', extras: readExtras(extras) })
    phone.addListener('tap', ({ extras }) => open(extras))
    // Android's taps all come through ours, and it tells only there that it has not taken the alias.
    if (app.platform === 'android') phone.addListener('aliasFailed', tellAliasAgain)
    else JPush.addListener('notificationOpened', ({ rawData }) => open(rawData.extra))
    JPush.addListener('notificationReceived', ({ rawData: { extra } }) => {
      // Android tells both kinds in one way. Only a notification has a text to show.
      const isNotification = app.platform === 'ios' || 'notificationExtras' in extra
      const extras = readExtras(isNotification ? (extra.notificationExtras ?? extra) : extra.extra)
      if (isNotification) listeners.notification({ notificationEventType: 'notificationArrived', extras })
      else listeners.customMessage({ extras })
    })

    if (!(await permissions.canNotify())) await isSignedIn
    await permissions.ask('notifications')
    try {
      await JPush.startJPush()
    } catch (error) {
      return console.warn('There are no notifications.', error)
    }
    await connect()
    listeners.connection(true)
  },

  async setAlias(name) {
    alias = name
    askNow()
    if (id) await tellAlias()
  },
  getRegistrationID: async () => id,
  getClientId: unavailable,
  createLocalNotification: unavailable,
  async bringToFront() {
    if ((await phone.mayStandAbove()).isAllowed) await phone.comeToFront()
  },
}

/** The service tells nobody when it has connected, but gives this phone an id then. */
async function connect() {
  while (!id) {
    id = (await JPush.getRegistrationID().catch(unavailable))?.registrationId
    if (!id) await new Promise((resolve) => setTimeout(resolve, CONNECTING_MS))
  }
  await tellAlias()
}

const tellAlias = async () => alias && (await JPush.setAlias({ alias }).catch(tellAliasAgain))

/** Until it is known, this phone hears of whoever was signed in before. */
function tellAliasAgain() {
  clearTimeout(retry)
  retry = setTimeout(tellAlias, RETRY_MS)
}

/** Android sends them as text. */
function readExtras(extras: unknown): PushExtras {
  if (typeof extras !== 'string') return (extras ?? {}) as PushExtras
  try {
    return JSON.parse(extras) ?? {}
  } catch {
    return {}
  }
}
