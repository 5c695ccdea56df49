import { type Shaped, shape } from '@/common/api/shape'
import { briefOf, Kind } from '@/features/chat/kinds'
import type { NoticeKind } from '@/features/notices/notice'
import type { Summary } from '@/features/notices/summary'
import { toText } from '@/platform/view/markup'

/** A conversation as the service lists it. */
export const Conversation = shape({
  mark_id: 'id',
  /** The two people, in the order of the chat's path. */
  mark_tid: 'id',
  mark_fid: 'id',
  /** "chat" for a talk between two people. */
  mark: 'text?',
  /** 0 when it is not pinned. */
  top: 'count',
  picture: 'text',
  sock_online: 'number',
  /** The partner's name, and the own remark on them that takes its place. */
  title: 'text',
  note: 'text?',
  /** Unread messages. */
  number: 'count',

  // The last message
  /** Absent when there is none yet. */
  chat_id: 'id?',
  type: 'number',
  content: 'kept?',
  /** Seconds. */
  create_time: 'count',
  withdrawal_status: 'number',
})
export type Conversation = Shaped<typeof Conversation>

/** What stands in the list: conversations, and above them the latest notice of each kind. */
export type Row = Conversation | Summary
export type RowId = number | NoticeKind

export const isNotice = (row: Row): row is Summary => 'kind' in row
export const idOf = (row: Row): RowId => (isNotice(row) ? row.kind : row.mark_id)

export const nameOf = (row: Row) => (isNotice(row) ? row.name : row.note || row.title || '')

/** A line of the service counts as a text, too. What people type is kept without tags, but for small pictures. */
const MARKUP = /<(?!img\b)[a-z]/i

/** What stands in the list for the last message; texts of people and of the service are drawn apart. */
export function previewOf(row: Row): { text: string; mode: 'person' | 'service' } {
  if (isNotice(row)) return { text: row.preview, mode: 'service' }
  const { withdrawal_status, chat_id, mark, content = '' } = row
  if (withdrawal_status === 1) return { text: content, mode: 'person' }
  if (!chat_id && mark === 'chat') return { text: '', mode: 'person' }
  if (row.type === Kind.Text && MARKUP.test(content)) return { text: toText(content), mode: 'person' }
  return briefOf(row)
}
