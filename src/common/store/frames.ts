/** What the service sends over the web socket, by its `type`. */
export type FrameType =
  // The connection
  | 'init'
  | 'bind_error'
  | 'kick_out'
  // Conversations
  | 'text'
  | 'img'
  | 'voice'
  | 'order'
  | 'push'
  | 'order_refresh'
  | 'refresh'
  | 'card'
  | 'push_teacher'
  | 'notice'
  | 'pull_new'
  | 'teacher_message'
  | 'message'
  | 'PushNewUser'
  | 'msg'
  | 'pay'
  // Calls
  | 'qn_called'
  | 'tx_called'
  | 'yunxin_called'
  | 'rtc_call_cancel'
  | 'yunxin_call_cancel'
  | 'rtc_msg'
  | 'yunxin_msg'
  | 'rtc_last_minute'
  | 'yunxin_last_minute'
  // Matching and reviews
  | 'match_push'
  | 'match_cancel'
  | 'match_sign_up'
  | 'match_take'
  | 'check'

/** Members that any frame from the service may carry beside its `type`. */
export interface IncomingFrame {
  type: string
  client_id?: string
  msg?: string
  tid?: number | string
  fid?: number | string
  push_mid?: number | string
  chat_id?: number | string
  voice_time?: number
  typed?: number
}

/** What the app sends. The pages of a chat send the first kind, once the message has been saved. */
export type OutgoingFrame =
  | {
      type: 'text' | 'img' | 'voice' | 'order'
      tid: number
      fid: number
      text: string
      chat_key: string
      push_mid: number | ''
      voice_time?: number
    }
  | { type: 'bind'; uid: number | ''; client_id: string; client_type: number; token: string }
  | { type: 'beat'; tid: number | ''; fid: number; text: 'beat' }
