/*
 * Answers from the simulated phone's permissions: notifications decide whether the service counts
 * as running, battery whether the app is spared.
 */
import { permissions } from '@/platform/device/permissions'
import { unavailable } from '@/platform/port'
import { phone } from '@/platform/standin/phone'
import type { KeepAlive } from '.'

export const keepAlive: KeepAlive = {
  onKeep: async () => ({ ok: phone.permissions.notifications === 'granted' }),
  holdMicrophone: unavailable,
  isSpared: async () => ({ isIgnoring: phone.permissions.battery === 'granted' }),
  async askToSpare() {
    // Any answer but granted ends in ok 0, and nothing is thrown for it.
    const isGranted = (await permissions.ask('battery')) === 'granted'
    return isGranted ? { ok: 1, msg: 'success' } : { ok: 0, msg: 'refused' }
  },
  openBatterySettings: permissions.openSettings,
  openStartSettings: permissions.openSettings,
}
