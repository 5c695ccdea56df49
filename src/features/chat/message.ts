import { readAs, type Shape, type Shaped, shape } from '@/common/api/shape'
import { MOST_TYPED } from '@/platform/view/richText'
import { isText } from './kinds'

/** Empty when the quoted message is gone. */
const QuotedMessage = shape({
  mid: 'id?',
  id: 'id?',
  type: 'number',
  content: 'kept?',
  nickname: 'text?',
  duration: 'number',
})
export type QuotedMessage = Shaped<typeof QuotedMessage>

const ChatCoupon = shape({
  id: 'id',
  coupon_user_id: 'id?',
  /** 1 can be taken, 2 can be used, 3 has expired. */
  button: 'number',
  price: 'value',
  min_price: 'value',
  description: 'text?',
  limit_use_text: 'text?',
  tip: 'text?',
  /** The kinds of services that it is for. */
  services_type: ['value'],
})
export type ChatCoupon = Shaped<typeof ChatCoupon>

/** One message as the service keeps it. */
export const SavedMessage = shape({
  mid: 'id',
  from: 'count',
  to: 'count',
  type: 'count',
  /** `message` stands on its sender's side, anything else in the middle. */
  sub_type: 'text',
  content: 'kept',
  /** The payload as it was saved; together with `mid` it identifies a message. */
  urlcode: 'kept?',
  /** Seconds. */
  timestamp: 'count',
  is_read: 'count',
  /** Milliseconds. */
  duration: 'number',
  withdrawal_status: 'count',
  /** Seconds. */
  withdrawal_time: 'number',
  quote_content: QuotedMessage,
  coupon: ChatCoupon,
  related_id: 'id?',
  /** 1: listeners see this coupon notice. */
  push_staus: 'number',
  nickname: 'text?',
  /** Size of a picture in px. */
  width: 'number',
  height: 'number',
})
export type SavedMessage = Shaped<typeof SavedMessage>

/** What a listener offers in the chat. */
export const OrderCard = shape({
  id: 'id?',
  service_id: 'id?',
  /** 1 when it is paid. */
  type: 'number',
  cate: 'value',
  money: 'value',
  title: 'text?',
  day: 'value',
  pc_num: 'value',
  goods_id: 'value',
  time: 'value',
})
export type OrderCard = Shaped<typeof OrderCard>

/** A message as it stands in an open chat. */
export interface ChatMessage extends Omit<SavedMessage, 'mid'> {
  /** The empty text until the service has given an id. */
  mid: number | ''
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
  /** The newest message that was known then; nothing while no page had come. */
  saidAfter?: number
  _order?: OrderCard
}

/** What stands under a message's own side: the person's id, head and name. */
export interface Speaker {
  id: number
  nickname: string
  headimg: string
}

/** A card's data. Payloads are JSON, some of them URI-encoded; what cannot be read is no card. */
export function readCard<const S extends Shape>(shape: S, payload = ''): Shaped<S> | undefined {
  for (const decode of [(text: string) => text, decodeURIComponent]) {
    try {
      return readAs(shape, JSON.parse(decode(payload), cutText))
    } catch {}
  }
}

const cutText = (_: string, value: unknown) => (typeof value === 'string' ? value.slice(0, MOST_TYPED) : value)

/** What a quote of this message carries. */
export function quoteOf({ mid, type, content, nickname, duration }: ChatMessage): QuotedMessage {
  return { mid: mid || undefined, id: mid || undefined, type, content, nickname, duration }
}

/** Recalling is offered for two minutes after sending, editing again for five after the recall. */
const RECALL_MINUTES = 2
const EDIT_MINUTES = 5

const minutesSince = (seconds = 0) => (Date.now() / 1000 - seconds) / 60

export const canRecall = (message: ChatMessage) =>
  message.isMy && !message.isPending && minutesSince(message.timestamp) < RECALL_MINUTES

export const canEditAgain = (message: ChatMessage) =>
  message.isMy && isText(message) && minutesSince(message.withdrawal_time) < EDIT_MINUTES
