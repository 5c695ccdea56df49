import { phone } from '@/platform/standin/phone'
import type { KeepAlive } from '.'

export const keepAlive: KeepAlive = {
  onKeep: async () => ({ ok: phone.permissions.notifications === 'granted' }),
}
