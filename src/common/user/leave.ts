import { globalData } from '@/common/globalData'
import { store } from '@/common/store/state'
import { setUserInfoStorage } from './account'
import { session } from './state'
import { nobody } from './types'
import { getNoMessageCount } from './unread'

/** For pages on which somebody leaves their account: once the service has ended the session, this phone forgets them. */
export function leaveAccount() {
  setUserInfoStorage(false)
  getNoMessageCount()
  session.CurrentToUser = nobody()
  store.CurrentToUser = nobody()
  store.client_id = 0
  globalData.roomCallInfo = {}
}
