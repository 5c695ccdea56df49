import { api } from '@/common/api'
import { askEarly } from '@/common/api/early'
import { $user } from '@/common/user'
import { storage } from '@/platform/storage'

/** The service wants to know since when the person has been here. */
export const sinceWhen = () => ({ reg_time: storage.get('user_reg_time') || 0 })

/** For a start that leads to the home tab. Listeners see others first. */
export function askForConsultants() {
  if (!$user.isListener) return askEarly(api.listConsultants, sinceWhen())
}
