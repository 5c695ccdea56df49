/** Something was said, or has changed, in a conversation. */
interface ChatSignal {
  /** Who it comes from, and to whom. */
  tid?: number
  fid?: number
  /** What was said; an order as a URI-encoded record. */
  msg?: string
  push_mid?: number
  chat_id?: number
  /** Milliseconds. */
  voice_time?: number
}

interface Note {
  msg?: string
}

/** What an open chat hears of. */
interface ChatFrames {
  text: ChatSignal
  img: ChatSignal
  voice: ChatSignal
  order: ChatSignal
  card: ChatSignal
  notice: ChatSignal
  push: ChatSignal
  push_teacher: ChatSignal
  pull_new: ChatSignal
  teacher_message: ChatSignal
  order_refresh: ChatSignal
  /** `msg` "refresh": whatever chat is open reads anew. `typed` 2 confirms an own picture. */
  refresh: ChatSignal & { typed?: number }
  /** Something was saved. It comes even when its author's app is gone. */
  message: ChatSignal
  /** `msg` "ok": it has been paid. */
  pay: ChatSignal
}

/** What the socket itself lives on. */
interface ConnectionFrames {
  init: { client_id?: string }
  bind_error: { client_id?: string }
  kick_out: Note
}

/** What the service sends over the web socket: each kind by its `type`, with the members that the app reads. */
export interface Frames extends ConnectionFrames, ChatFrames {
  PushNewUser: Note
  msg: Note

  qn_called: object
  tx_called: object
  yunxin_called: object
  rtc_call_cancel: Note
  yunxin_call_cancel: Note
  rtc_msg: Note
  yunxin_msg: Note
  rtc_last_minute: object
  yunxin_last_minute: object

  match_push: object
  match_cancel: object
  match_sign_up: object
  match_take: object

  /** The result of a review. */
  check: Note
}

export type FrameType = keyof Frames
export type Frame<Type extends FrameType = FrameType> = { [Kind in Type]: { type: Kind } & Frames[Kind] }[Type]
/** All other kinds are handled by features. */
export type ConnectionFrame = keyof ConnectionFrames
export type ChatFrame = Frame<keyof ChatFrames>

/** What each kind does. */
export type FrameHandlers<Type extends FrameType = FrameType> = { [Kind in Type]: (frame: Frame<Kind>) => void }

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
