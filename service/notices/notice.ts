import type { Reach } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    notices: Notice[]
  }
}

export interface Notice {
  id: number
  to: number
  kind: NoticeKind
  title: string
  /** Markup. */
  text: string
  /** Seconds since 1970. */
  timestamp: number
  /** Says what it asks or where it leads, unless its title, `user_content` or `jump_param` does. */
  message_type: number
  is_read: 0 | 1
  send_user_id?: number
  receive_user_id?: number
  /** Some kinds come as JSON text. */
  user_content?: object | string
  jump_param?: { jpush_type: 0 | 1; url: string }
  /** How a refund, or the completion of an order, was answered: 1 yes, 2 no. */
  end_staus?: 1 | 2
  af_status?: 1 | 2
}

export const noticeKinds = ['system', 'order', 'helpMsg'] as const
export type NoticeKind = (typeof noticeKinds)[number]

/** Something to read: it leads nowhere. */
const PLAIN = 2
/** Asks a listener for money back, and a buyer whether the service is complete. */
export const REFUND = 1
export const COMPLETION = 9
/** Leads to the list of orders. */
export const ORDERS = 99

type News = Pick<Notice, 'kind' | 'title' | 'text'> & Partial<Notice>

export function addNotice(world: World, to: number, news: News) {
  const id = (world.notices.at(-1)?.id ?? 0) + 1
  world.notices.push({ id, to, timestamp: nowInSeconds(), message_type: PLAIN, is_read: 0, ...news })
}

/** Tells a person something, whether or not the app is open. */
export function notify({ world, send }: Reach, to: number, news: News) {
  addNotice(world, to, news)
  send(to, { type: 'pull_new' })
}

/** Oldest first. */
export const noticesOf = (world: World, me: Person, kind?: NoticeKind) =>
  world.notices
    .filter((notice) => notice.to === me.id && (!kind || notice.kind === kind))
    .sort((a, b) => a.timestamp - b.timestamp || a.id - b.id)

export function deleteNotices(world: World, me: Person, kinds: NoticeKind[]) {
  world.notices = world.notices.filter(({ to, kind }) => to !== me.id || !kinds.includes(kind))
}

/** What an order's notices ask has been answered: they offer it no more. */
export function markAnswered(world: World, order_id: string, type: typeof REFUND | typeof COMPLETION, answer: 1 | 2) {
  for (const notice of world.notices) {
    const content = notice.user_content
    const isAbout = typeof content === 'object' && 'order_id' in content && content.order_id === order_id
    if (!isAbout || notice.message_type !== type) continue
    if (type === REFUND) notice.end_staus ??= answer
    else notice.af_status ??= answer
  }
}
