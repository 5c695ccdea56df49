export const Kind = {
  Text: 1,
  Picture: 2,
  Voice: 3,
  Order: 4,
  CouponNotice: 7,
  Coupon: 8,
  Invitation: 9,
  HelpPost: 10,
  Listeners: 11,
  Quote: 12,
  Gift: 13,
} as const

/** One message as the service keeps it. */
export interface SavedMessage {
  /** The empty text until the service has given an id. */
  mid: number | ''
  from: number
  to: number
  type: number
  /** `message` stands on its sender's side, `notice` in the middle. */
  sub_type: 'message' | 'notice'
  content: string
  /** The payload as it was saved; together with `mid` it identifies a message. */
  urlcode?: string
  /** Seconds. */
  timestamp: number
  is_read: 0 | 1
  /** Milliseconds. */
  duration?: number
  withdrawal_status: 0 | 1
  /** Seconds. */
  withdrawal_time?: number
  quote_content?: QuotedMessage
  coupon?: ChatCoupon
  related_id?: number | string
  /** 1: listeners see this coupon notice. */
  push_staus?: number
  nickname?: string
  /** Size of a picture in px. */
  width?: number
  height?: number
}

export interface QuotedMessage {
  mid?: number | ''
  id?: number | ''
  type?: number
  /** Empty when the quoted message is gone. */
  content?: string
  nickname?: string
  duration?: number
}

export interface ChatCoupon {
  id: number
  coupon_user_id?: number
  services_type?: (number | string)[]
  /** 1 can be taken, 2 can be used, 3 has expired. */
  button?: number
  price?: number | string
  min_price?: number | string
  description?: string
  limit_use_text?: string
  tip?: string
}

/** What a listener offers in the chat. */
export interface OrderCard {
  id: number
  service_id: number
  /** 1 when it is paid. */
  type: number
  cate?: number | string
  money: number | string
  title?: string
  day?: number | string
  pc_num?: number | string
  goods_id?: number | string
  time?: number | string
}

export interface GiftCard {
  tip?: string
  icon?: string
  number?: number | string
}

/** A message as it stands in an open chat. */
export interface ChatMessage extends SavedMessage {
  /** Tells entries apart as long as the chat is open; a message has it before it has an id. */
  key: number
  isMy: boolean
  avatar: string
  /** Whether its time stands above it. */
  showTime: boolean
  /** Sent from here and not yet saved. */
  isPending: boolean
  /** When it came in or was sent while the chat was open, in ms; 0 when it was loaded. */
  liveSince: number
  _order?: OrderCard | GiftCard
}

/** What stands under a message's own side: the person's id, head and name. */
export interface Speaker {
  id: number
  nickname: string
  headimg: string
}

/** A card's data. Payloads are JSON, some of them URI-encoded; what cannot be read is no card. */
export function readCard<Card>(payload: string | undefined): Card | undefined {
  for (const decode of [(text: string) => text, decodeURIComponent]) {
    try {
      const card = JSON.parse(decode(payload ?? ''))
      if (card && typeof card === 'object') return card
    } catch {}
  }
}

/** What a quote of this message carries. */
export function quoteOf({ mid, type, content, nickname, duration }: ChatMessage): QuotedMessage {
  return { mid, id: mid, type, content, nickname, duration }
}

/** Recalling is offered for two minutes after sending, editing again for five after the recall. */
const RECALL_MINUTES = 2
const EDIT_MINUTES = 5

const minutesSince = (seconds = 0) => (Date.now() / 1000 - seconds) / 60

export const canRecall = (message: ChatMessage) =>
  message.isMy && !message.isPending && minutesSince(message.timestamp) < RECALL_MINUTES

export const canEditAgain = (message: ChatMessage) =>
  message.isMy && isText(message) && minutesSince(message.withdrawal_time) < EDIT_MINUTES

export const isText = ({ type }: { type?: number }) => type === Kind.Text || type === Kind.Quote
