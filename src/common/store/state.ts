import { reactive } from 'vue'
import { nobody, type Partner } from '@/common/user/types'
import { switchesOff } from './switches'
import type { Wallet } from './wallet'

export const store = reactive({
  ...switchesOff,
  /** Empty until it has been read. */
  wallet: {} as Wallet,

  // The web socket
  SocketTask: false as WebSocket | false,
  IsOpen: false,
  /** Bound to the person, with its heart beating. */
  IsOnline: false,
  /** The connection's id; 0 before the first binding. */
  client_id: 0 as string | 0,
  CurrentToUser: nobody() as Partner,
  /** Attempts of the present series to connect again. */
  reconnetime_num: 0,

  // Only one notice of each kind at a time
  show_PushNewUser: false,
  is_tokenPop: false,

  /** Progress of an update's download, 0 to 100. */
  percent: 0,
  /** Unread messages in all. */
  chat_count: 0,
})
