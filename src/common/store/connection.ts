import { hasSuccessor, showSignedInElsewhere } from '@/common/api/outcome'
import { setUserInfoStorage } from '@/common/user/account'
import { session } from '@/common/user/state'
import { getNoMessageCount } from '@/common/user/unread'
import { storage } from '@/platform/storage'
import type { ConnectionFrame, Frame, FrameHandlers } from './frames'
import { store } from './state'
import { refreshWallet } from './wallet'

/** The frames that the connection itself lives on. `bind` ties it to the person. */
export function connectionFrames(bind: () => void): FrameHandlers<ConnectionFrame> {
  function greet({ client_id = '' }: Frame<'init' | 'bind_error'>) {
    store.client_id = client_id
    session.client_id = client_id
    storage.set('client_id', client_id)
    store.is_tokenPop = false
    bind()
  }

  return {
    init(frame) {
      greet(frame)
      // Messages that came while there was no connection have sent no frame: the counts are read again.
      getNoMessageCount()
      refreshWallet()
    },
    bind_error: greet,
    kick_out({ msg }) {
      if (hasSuccessor(session.token)) return
      store.show_PushNewUser = false
      setUserInfoStorage(false)
      showSignedInElsewhere(msg)
    },
  }
}
