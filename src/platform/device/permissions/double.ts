import { phone } from '@/platform/standin/phone'
import { present } from '@/platform/view/present'
import { askForMedia, type PermissionAnswer, type Permissions } from '.'
import PermissionQuestion from './PermissionQuestion.vue'
import PermissionSettings from './PermissionSettings.vue'

export const permissions: Permissions = {
  /** Like a phone's system: it does not ask again once the answer was "yes" or "never". */
  async ask(name) {
    const given = phone.permissions[name]
    const isDecided = given === 'granted' || given === 'blocked'
    const answer = isDecided ? given : ((await present<PermissionAnswer>(PermissionQuestion, { name })) ?? 'refused')
    phone.permissions[name] = answer
    if (answer !== 'granted') return answer
    // Whoever may use one need not have one.
    if (name === 'microphone') return askForMedia({ audio: true })
    return name === 'camera' ? askForMedia({ video: true }) : answer
  },

  canNotify: async () => phone.permissions.notifications === 'granted',
  openSettings: () => present<void>(PermissionSettings),
}
