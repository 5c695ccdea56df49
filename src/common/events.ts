import type { IncomingFrame } from './store/frames'

type Nothing = Record<string, never>

/** App events and what they carry. */
export interface AppEvents {
  /** The session has ended on this phone. */
  tuichuToken: Nothing
  /** The app is back from the background while a chat, or any other page, is on top. */
  module_utterance_chat_refresh: Nothing
  module_utterance_chat_recommended: Nothing
  oppoAppAdolescent: Nothing
  connectStatusChange: boolean

  /** Something paid for comes back to its chat: the conversation's path, with "/1/" and the kind of order behind it. */
  initChatPay: string
  initChatPay2: string
  /** A chat's content has changed through another page. */
  initChat: { msg?: string }
  /** A listener has given the partner a coupon. */
  initChatyhq: Nothing

  /** This conversation has been seen, and the service knows. */
  conversationRead: { mark_id: string | number }

  /** Frames of the web socket, passed on to the pages that care. */
  UserChat: IncomingFrame
  sockMessageCount: IncomingFrame
  /** `refresh` keeps the reader's place; a confirmed notice does not. */
  pagesPushNewUser: { type?: string }
  pay: IncomingFrame
  payService_pay: IncomingFrame
  qnrtc_call_cancel: IncomingFrame
  tx_call_cancel: IncomingFrame
  qnrtc_last_minute: IncomingFrame
  tx_last_minute: IncomingFrame
  yunxin_call_cancel: IncomingFrame
  yunxin_last_minute: IncomingFrame
  match_push: IncomingFrame
  match_cancel: IncomingFrame
  match_sign_up: IncomingFrame
  match_take: IncomingFrame
  become_check: IncomingFrame
}
