import { addMessage, type ChatCall } from '../chat/conversation'
import { kinds } from '../chat/message'
import { DAY_S, nowInSeconds } from '../engine/time'
import { statusOf } from '../listeners/rest'
import { boughtBy, isRunning } from '../orders/order'

declare module '../engine/world' {
  interface Person {
    /** What the service writes on this listener's behalf. */
    replies?: Replies
  }
}

export interface Replies {
  /** To those who never ordered, who have an unfinished order, who have a finished one; to a first greeting. */
  texts: [string, string, string, string]
  is_rest_reply: 0 | 1
  is_first_reply: 0 | 1
  /** When whom, in seconds since 1970: nobody gets the same words after each of theirs. */
  given: Record<number, number>
}

const FIRST_GREETING = 3
/** By then it is another rest. */
const ONCE_S = DAY_S / 2

export const repliesOf = ({ replies }: ChatCall['me']): Replies =>
  replies ?? { texts: ['', '', '', ''], is_rest_reply: 0, is_first_reply: 0, given: {} }

/** Somebody has written to a listener, who may have left words for them. */
export function replyForListener(call: ChatCall) {
  const { chat, me, partner, world } = call
  if (me.identity_id || !partner.listener) return
  const replies = repliesOf(partner)
  const say = (text: string) => {
    if (text) addMessage({ ...call, me: partner, partner: me }, kinds.text, text)
    return Boolean(text)
  }

  if (chat.messages.length === 1 && replies.is_first_reply && say(replies.texts[FIRST_GREETING])) return
  const isResting = statusOf({ ...partner, listener: partner.listener }) === 0
  if (!isResting || !replies.is_rest_reply || replies.given[me.id] > nowInSeconds() - ONCE_S) return
  const orders = boughtBy(world, me).filter(({ listener }) => listener === partner.id)
  if (say(replies.texts[orders.some(isRunning) ? 1 : orders.length ? 2 : 0])) replies.given[me.id] = nowInSeconds()
}
