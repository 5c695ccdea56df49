import { phone } from '@/platform/standin/phone'
import { present } from '@/platform/view/present'
import type { PermissionAnswer, Permissions } from '.'
import PermissionQuestion from './PermissionQuestion.vue'
import PermissionSettings from './PermissionSettings.vue'

export const permissions: Permissions = {
  /** Like a phone's system: it does not ask again once the answer was "yes" or "never". */
  async ask(name) {
    const given = phone.permissions[name]
    if (given === 'granted' || given === 'blocked') return given
    const answer = (await present<PermissionAnswer>(PermissionQuestion, { name })) ?? 'refused'
    phone.permissions[name] = answer
    return answer
  },

  canNotify: async () => phone.permissions.notifications === 'granted',
  openSettings: () => present<void>(PermissionSettings),
}
