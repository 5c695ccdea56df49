import { api } from '@/common/api'
import { askEarly } from '@/common/api/early'
import { $user } from '@/common/user'
import { sinceWhen } from '@/common/user/sinceWhen'

/** For a start that leads to the home tab. Listeners see others first. */
export function askForConsultants() {
  if (!$user.isListener) return askEarly(api.listConsultants, sinceWhen())
}
