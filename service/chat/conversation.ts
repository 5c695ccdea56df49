import { couponCard } from '../coupons'
import { nextId } from '../engine/lists'
import { refuse, type Signed, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { kinds, type Message } from './message'

declare module '../engine/world' {
  interface World {
    conversations: Record<number, Conversation>
    /** The number of the next saved message. */
    nextMid: number
  }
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

/** The cast's own conversations come before it. */
const FIRST_OPENED = 1001

export type ChatCall = Signed & { chat: Conversation; partner: Person }

/** For what belongs to one conversation: only the two who talk get in. */
export function inChat(handler: (call: ChatCall) => ReturnType<typeof refuse>) {
  return signedIn((call) => {
    const chat = findChat(call.world, call.fields.mark_id)
    if (!chat?.members.includes(call.me.id)) return refuse('会话不存在或已删除')
    return handler({ ...call, chat, partner: partnerOf(call.world, chat, call.me) })
  })
}

const findChat = (world: World, id: unknown): Conversation | undefined =>
  Object.hasOwn(world.conversations, String(id)) ? world.conversations[Number(id)] : undefined

export function partnerOf(world: World, chat: Conversation, me: Person): Person {
  return world.people[chat.members[0] === me.id ? chat.members[1] : chat.members[0]]
}

export const chatBetween = ({ conversations }: World, one: number, other: number) =>
  Object.values(conversations).find(({ members }) => members.includes(one) && members.includes(other))

/** The conversation of two people. A new one stays out of the partner's list until something is written. */
export function openChat(world: World, me: Person, partner: Person): Conversation {
  const known = chatBetween(world, me.id, partner.id)
  if (known) {
    viewOf(known, me).is_hidden = false
    return known
  }
  const mark_id = nextId(Object.keys(world.conversations), FIRST_OPENED)
  const members: Conversation['members'] =
    me.identity_id > partner.identity_id ? [partner.id, me.id] : [me.id, partner.id]
  const chat: Conversation = { mark_id, members, opened_at: nowInSeconds(), messages: [] }
  world.conversations[mark_id] = chat
  viewOf(chat, partner).is_hidden = true
  return chat
}

/** What one of the two has made of the conversation. */
export function viewOf(chat: Conversation, { id }: Person) {
  chat.views ??= {}
  chat.views[id] ??= {}
  return chat.views[id]
}

/** Oldest first, without what the person has cleared. */
export function messagesFor(chat: Conversation, me: Person): Message[] {
  const after = chat.views?.[me.id]?.cleared_mid ?? 0
  return chat.messages.filter(({ mid }) => mid > after)
}

export const countUnread = (chat: Conversation, me: Person): number =>
  messagesFor(chat, me).filter(({ to, is_read, withdrawal_status }) => to === me.id && !is_read && !withdrawal_status)
    .length

/** A message as the app reads it. What the partner has recalled leaves the service no more. */
export function toRecord(world: World, chat: Conversation, message: Message, me: Person) {
  const { quote_id, ...record } = message
  const content = message.withdrawal_status && message.from !== me.id ? '' : message.content
  return {
    ...record,
    content,
    urlcode: content,
    nickname: world.people[message.from]?.nickname ?? '',
    ...(message.type === kinds.coupon && { coupon: couponCard(world, message.related_id) }),
    quote_content: message.type === kinds.quotedText ? quote(world, chat, quote_id) : {},
  }
}

function quote(world: World, chat: Conversation, mid: number | undefined) {
  const quoted = chat.messages.find((message) => message.mid === mid)
  if (!quoted) return { type: kinds.text, content: '', nickname: '', duration: 0 }
  return {
    mid: quoted.mid,
    id: quoted.mid,
    type: quoted.type,
    content: quoted.withdrawal_status ? '' : quoted.content,
    nickname: world.people[quoted.from]?.nickname ?? '',
    duration: quoted.duration,
  }
}

/** Keeps a message and tells the receiver that there is something new. */
export function addMessage(
  { world, me, partner, chat, send }: ChatCall,
  type: number,
  content: string,
  more: Partial<Message> = {},
): Message {
  const message: Message = {
    mid: world.nextMid++,
    from: me.id,
    to: partner.id,
    type,
    sub_type: 'message',
    content,
    timestamp: nowInSeconds(),
    is_read: 0,
    duration: 0,
    withdrawal_status: 0,
    ...more,
  }
  chat.messages.push(message)
  viewOf(chat, me).is_hidden = false
  viewOf(chat, partner).is_hidden = false
  send(partner.id, { type: 'message', tid: me.id, fid: partner.id })
  return message
}

/** Asks both open chats to read the conversation again. */
export function tellChanged({ send, chat, me, partner }: Pick<ChatCall, 'send' | 'chat' | 'me' | 'partner'>) {
  for (const id of chat.members) send(id, { type: 'refresh', msg: 'refresh', tid: me.id, fid: partner.id })
}

export function clearFor(chat: ChatCall['chat'], me: Person) {
  chat.views ??= {}
  chat.views[me.id] = { ...chat.views[me.id], cleared_mid: chat.messages.at(-1)?.mid ?? 0 }
}
