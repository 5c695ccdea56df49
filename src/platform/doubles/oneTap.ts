import type { OneTap } from '@/platform/vendors/login'
import OneTapScreen from './OneTapScreen.vue'
import { phone } from './phone'
import { present } from './present'

let close: (() => void) | undefined

export const oneTap: OneTap = {
  isAvailable: async () => phone.onetap && phone.platform !== 'web',

  async open(screen) {
    if (close) return
    await present(OneTapScreen, { screen, hold: (end: () => void) => (close = end) })
    const isLeft = close !== undefined
    close = undefined
    if (isLeft) screen.onLeave()
  },

  close() {
    const end = close
    close = undefined
    end?.()
  },

  async callCloud(name, fields) {
    const reply = await fetch(`/cloud/${name}`, { method: 'POST', body: JSON.stringify(fields) }).catch(() => undefined)
    if (!reply?.ok) throw new Error('网络异常，请稍后再试')
    return reply.json()
  },
}
