import { conversations, notices, people, visits } from './cast'
import type { Listener } from './cast/listeners'
import type { Notice, Visit } from './cast/notices'
import { type Switches, switches } from './switches'

/** Everything that the service knows, as plain JSON: scenes merge into it and `/control/world` reads it. */
export interface World {
  people: Record<number, Person>
  conversations: Record<number, Conversation>
  notices: Notice[]
  visits: Visit[]
  switches: Switches
  /** The last SMS code by phone number. */
  codes: Record<string, { code: string; isSpent: boolean }>
  /** Passed captchas that have not been used yet. */
  tickets: string[]
  /** Plays of each sleep sound since the world began. */
  plays: Record<number, number>
  /** How payments outside the app ended, by order. */
  payments: Record<string, 'paid' | 'failed' | 'pending'>
  /** What reviewers have decided. */
  reviews: { kind: string; id: number | string; result: string | number; msg: string }[]
  /** The number of the next saved message. */
  nextMid: number
}

export interface Person {
  id: number
  nickname: string
  headimg: string
  phone: string
  password: string
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: 0 | 1 | 2
  /** 3 excellent listener, 4 supervisor. */
  teacher_type: number
  online_state: 0 | 1
  coins: number
  /** Has paid for something before. */
  has_paid: boolean
  /** Seconds since 1970. */
  reg_time: number
  birthday: string
  is_blocked?: boolean
  /** Teenage mode, once the guardian has set a password. */
  teen?: { isOn: boolean; password: string }
  /** Changed settings by type code. */
  settings?: Record<string, 0 | 1>
  /** Ids of the people whom this one has blocked. */
  blacklist?: number[]
  /** The account's deletion has been asked for. */
  leaving?: { id: number; reason: string }
  /** Ids of the advertisements whose coupons they took. */
  claimed?: number[]
  /** What a user is looking for help with. */
  problems?: string[]
  question?: string
  /** Only listeners have one. */
  listener?: Listener
}

export interface Conversation {
  mark_id: number
  /** The two who talk: the user, then the listener. */
  members: [number, number]
  /** Seconds since 1970. */
  opened_at: number
  messages: Message[]
  /** By person: what they have made of the conversation in their own list. */
  views?: Record<number, { is_pinned?: boolean; is_hidden?: boolean; cleared_mid?: number }>
  /** Messages that the listener has given for free. */
  gift_count?: number
}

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

export const nowInSeconds = () => Math.floor(Date.now() / 1000)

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
  coupon?: Coupon
  related_id?: number
  push_staus?: 0 | 1
  width?: number
  height?: number
}

/** A coupon that a listener gives in a chat. */
interface Coupon {
  id: number
  coupon_user_id: number
  /** 1 can be received, 2 can be used, 3 expired. */
  button: 1 | 2 | 3
  price: number
  min_price: number
  description: string
  limit_use_text: string
  tip: string
  services_type: number[]
}

export function freshWorld(): World {
  return structuredClone({
    people: people(),
    conversations: conversations(),
    notices: notices(),
    visits: visits(),
    switches,
    codes: {},
    tickets: [],
    plays: {},
    payments: {},
    reviews: [],
    nextMid: 100_001,
  })
}
