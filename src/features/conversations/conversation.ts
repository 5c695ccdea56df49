import { isText, Kind } from '@/features/chat/message'
import { toPlainText } from '@/platform/view/richText'

/** A conversation as the service lists it. */
export interface Conversation {
  mark_id: number
  /** The two people, in the order of the chat's path. */
  mark_tid: number
  mark_fid: number
  /** "chat" for a talk between two people. */
  mark?: string
  /** 0 when it is not pinned. */
  top: number
  picture: string
  sock_online?: 0 | 1
  /** The partner's name, and the own remark on them that takes its place. */
  title: string
  note?: string
  /** Unread messages. */
  number: number

  // The last message
  /** Absent when there is none yet. */
  chat_id?: number
  type?: number
  content?: string
  /** Seconds. */
  create_time: number
  withdrawal_status?: 0 | 1
}

export const nameOf = ({ note, title }: Conversation) => toPlainText(note || title || '')

/** What stands in the list for the last message; texts of people and of the service are drawn apart. */
export function previewOf({ withdrawal_status, chat_id, mark, type = 0, content = '' }: Conversation): {
  text: string
  mode: 'person' | 'service'
} {
  if (withdrawal_status === 1) return { text: content, mode: 'person' }
  if (!chat_id && mark === 'chat') return { text: '', mode: 'person' }
  if (type in labels) return { text: labels[type], mode: 'person' }
  return { text: content, mode: isText({ type }) ? 'person' : 'service' }
}

const labels: Record<number, string> = {
  [Kind.Picture]: '[图片]',
  [Kind.Voice]: '[语音]',
  [Kind.Order]: '[支付订单]',
  [Kind.HelpPost]: '[树洞]',
  [Kind.Listeners]: '[系统推荐老师]',
  [Kind.Gift]: '[答谢礼物]',
}
