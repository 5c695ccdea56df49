/*
 * Shows the log-in screen as a dialog and passes the cloud function's calls to the local server.
 */
import { phone } from '@/platform/standin/phone'
import { present } from '@/platform/view/present'
import type { OneTap } from '.'
import OneTapScreen from './OneTapScreen.vue'

let close: (() => void) | undefined

export const oneTap: OneTap = {
  isAvailable: async () => phone.onetap,

  async open(screen) {
    if (close) return true
    await present(OneTapScreen, { screen, hold: (end: () => void) => (close = end) })
    // The app's close clears the variable before it ends the screen, so one that is still set
    // means the person left.
    const isLeft = close !== undefined
    close = undefined
    return !isLeft
  },

  async close() {
    const end = close
    close = undefined
    end?.()
  },

  async callCloud(name, fields) {
    const reply = await fetch(`/cloud/${name}`, { method: 'POST', body: JSON.stringify(fields) }).catch(() => undefined)
    return reply?.ok ? reply.json() : undefined
  },
}
