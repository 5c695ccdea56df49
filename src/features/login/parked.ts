import type { Session } from '@/common/user/types'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

/** An account without a phone gets no session: its log-in waits until a number is bound. */
export function parkLogin({ token, user }: Session) {
  storage.set('userinfo_temporary', user)
  storage.set('token_temporary', token)
  return pages.relaunch('pages/module_my/set_phone', { type: 'login' })
}

export const parkedLogin = (): Partial<Session> => ({
  token: storage.get('token_temporary'),
  user: storage.get('userinfo_temporary'),
})

export function forgetParkedLogin() {
  storage.remove('userinfo_temporary')
  storage.remove('token_temporary')
}
