import type { Permission, PermissionAnswer } from '@/platform/device/permissions'
import PermissionQuestion from './PermissionQuestion.vue'
import PermissionSettings from './PermissionSettings.vue'
import { phone } from './phone'
import { present } from './present'

export const isPhone = () => phone.platform !== 'web'

export const permissions = {
  /** Like a phone's system: it does not ask again once the answer was "yes" or "never". */
  async ask(name: Permission): Promise<PermissionAnswer> {
    const given = phone.permissions[name]
    if (given === 'granted' || given === 'blocked') return given
    const answer = (await present<PermissionAnswer>(PermissionQuestion, { name })) ?? 'refused'
    phone.permissions[name] = answer
    return answer
  },

  openSettings: () => present<void>(PermissionSettings),
}
