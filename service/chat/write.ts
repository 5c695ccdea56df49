import { done, refuse } from '../engine/subject'
import { keepText } from '../engine/text'
import { hasBlocked } from '../relations'
import { addMessage, type ChatCall } from './conversation'
import { kinds, type Message } from './message'

const LONGEST_NOTE_MS = 60_000

/** What people can send themselves. */
const sendable: number[] = [kinds.text, kinds.picture, kinds.voice, kinds.order, kinds.quotedText]

/** Sends what somebody has written, spoken or chosen. */
export function write(call: ChatCall) {
  const { chat, fields, me, partner, send } = call
  if (hasBlocked(partner, me)) return refuse('对方暂时不接收你的消息')
  const type = Number(fields.type)
  if (!sendable.includes(type)) return refuse('暂不支持发送这类消息')
  if (type === kinds.order && !me.identity_id) return refuse('只有倾听师可以推送订单')
  const content = keepText(fields.conten)
  if (!content.trim()) return refuse('消息内容不能为空')
  const more: Partial<Message> = {}
  if (type === kinds.voice) more.duration = Math.min(Math.max(Number(fields.voice_time) || 0, 0), LONGEST_NOTE_MS)
  if (type === kinds.quotedText) more.quote_id = Number(fields.quote_id) || 0
  const { mid } = addMessage(call, type, content, more)
  if (type === kinds.picture) {
    send(me.id, { type: 'refresh', typed: 2, msg: content, tid: me.id, fid: partner.id, push_mid: mid })
  }
  return done({ onId: mid, row: { mid, mark_id: chat.mark_id, conten: content } })
}
