import { api } from '@/common/api'
import { askEarly } from '@/common/api/early'

/** Asked at once when the app starts on a listener's page: who they are, and what a call costs. */
export function askForListener({ id, auth }: Record<string, string>) {
  const uid = Number(id)
  if (!uid || !(Number(auth) > 0)) return
  return Promise.all([
    askEarly(api.POSTPERSONALDETAIL, { uid }),
    askEarly(api.POSTSTARTMINUTEPRICE, { teacher_uid: uid }),
  ])
}
