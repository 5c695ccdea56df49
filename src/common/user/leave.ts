import { globalData } from '@/common/globalData'
import { store } from '@/common/store/state'
import { setUserInfoStorage } from './account'
import { session } from './state'
import { nobody } from './types'
import { getNoMessageCount } from './unread'

/**
 * For pages on which somebody leaves their account: this phone forgets them. After an `expired` session the same person
 * finds their drafts again.
 */
export function leaveAccount(ending?: 'expired') {
  setUserInfoStorage(false, ending)
  getNoMessageCount()
  session.CurrentToUser = nobody()
  store.CurrentToUser = nobody()
  store.client_id = 0
  globalData.roomCallInfo = {}
}
