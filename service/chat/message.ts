/** What a message can be, by its `type`. */
export const kinds = {
  text: 1,
  picture: 2,
  voice: 3,
  order: 4,
  couponNotice: 7,
  coupon: 8,
  invitation: 9,
  helpPost: 10,
  listeners: 11,
  quotedText: 12,
  gift: 13,
} as const

export const isText = (type: number) => type === kinds.text || type === kinds.quotedText

export interface Message {
  mid: number
  from: number
  to: number
  type: number
  sub_type: 'message' | 'notice'
  content: string
  /** Seconds since 1970. */
  timestamp: number
  is_read: 0 | 1
  /** Of a voice note, in milliseconds. */
  duration: number
  withdrawal_status: 0 | 1
  withdrawal_time?: number
  quote_id?: number
  /** The coupon that stands on its card. */
  related_id?: number
  /** Whom a notice is meant for: 0 users, 1 listeners, 2 everybody. */
  push_staus?: 0 | 1 | 2
  width?: number
  height?: number
}
