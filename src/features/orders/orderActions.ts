import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, orArrived } from '@/common/api/success'
import type { AppEvents } from '@/common/events'
import { $user } from '@/common/user'
import { openChat } from '@/features/chat/openChat'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { readSummary } from './details'
import { readCard } from './entry'
import { OrderStatus, type ServiceOrder } from './order'

type Change = AppEvents['orderChanged']['change']

// What is done about an order: sent, then told to every list that shows it. True once the service has done it.

export const closeOrder = (order_id: string, by: { is_user_cancel?: 0 | 1 } = {}) =>
  follow(order_id, 'closed', api.POSTORDERCANCEL({ order_id, ...by }))

export const askCompletion = ({ order_id, uid, fid }: ServiceOrder) =>
  follow(order_id, 'completionAsked', api.POSTORDERFINISH({ uid, fid, order_id }), '申请成功')

export const completeOrder = ({ order_id, uid, fid, mark_id }: ServiceOrder) =>
  follow(order_id, 'completed', api.POSTORDEREND({ uid, fid, mark_id, order_id }), '操作成功')

export const deleteOrder = (order_id: string, by: { uid?: number }) =>
  follow(order_id, 'deleted', api.POSTUSERDELORDER({ order_id, ...by }), '删除成功！')

/** The listener gives time once more. The service may say why not. */
export async function restoreOrder(order_id: string, reopen_minute: string) {
  const sending = api.GETORDERREOPEN({ order_id, reopen_minute })
  const reply = await orArrived(sending, () => hasHappened(order_id, 'restored'))
  if (reply && reply.code === 0)
    return showModal({ title: '温馨提示', content: reply.msg, showCancel: false, confirmText: '好的' })
  if (!hasSucceeded(reply)) return
  showToast('恢复成功', DONE)
  await tellAnew(order_id, 'restored', reopen_minute)
}

/** After a change whose result only the service knows: reads the order again, and tells all lists how it stands. */
export async function tellAnew(order_id: string, change: Change, reopen_minute?: string) {
  const summary = await readSummary({ order_id, reopen_minute })
  if (!summary) return events.emit('orderChanged', { order_id, change })
  const { status_code, status_text, bottom_left_tip, validity_day_text } = summary
  const news = { status_code, status_text, bottom_left_tip, validity_day_text }
  events.emit('orderChanged', { order_id, change, news })
}

/** An order from before the two have talked may name no conversation: then the service opens it. */
export const enterChat = (partner: number | string, mark_id?: number | string) =>
  Number(mark_id)
    ? pages.push('pages/module_utterance/chat', { param: `/chat/${$user.userinfo.id}/${partner}/${mark_id}` })
    : openChat(partner)

const DONE = { icon: 'success', mask: true }

async function follow(order_id: string, change: Change, request: Promise<Answer>, text?: string) {
  const reply = await orArrived(request, () => hasHappened(order_id, change))
  if (hasSucceeded(reply)) {
    if (text) showToast(text, DONE)
    events.emit('orderChanged', { order_id, change })
    return true
  }
  if (reply !== null) events.emit('orderChanged', { order_id, change: 'refused' })
  return false
}

async function hasHappened(order_id: string, change: Change) {
  const status = statusAfter[change]
  if (status !== undefined) return (await readSummary({ order_id }))?.status_code === status
  const card = await readCard(order_id)
  if (change === 'deleted') return card === null
  const button = buttonBefore[change]
  return button !== undefined && card?.service !== undefined && !card.service.button[button]
}

const statusAfter: Partial<Record<Change, number>> = {
  closed: OrderStatus.Closed,
  completed: OrderStatus.Completed,
}
/** The button that the order still has if the change has not been made. */
const buttonBefore: Partial<Record<Change, keyof ServiceOrder['button']>> = {
  completionAsked: 'applyComplete',
  restored: 'reopen_order',
}
