import { api } from '@/common/api'
import { tellFailure } from '@/common/api/success'
import { type FromOtherFeatures, session } from '@/common/user/state'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'

/**
 * Whether this may be bought now. False when the service refuses, undefined when nothing was heard: either way the person
 * has been told.
 */
export const checkOrderV: FromOtherFeatures['checkOrderV'] = async (
  { service_id, mark_id = '', order_type },
  pages = '',
) => {
  if (!service_id) return
  const order = { service_id, mark_id, pages }
  const reply = await whileSignedIn(api.POSTUSERCHATISORDERV(order, { is_order_code: 'number' }))
  if (!reply) {
    if (reply === null || session.token) tellFailure(reply)
    return
  }
  if (reply.code === 1) return true
  if (reply.code === 0 && reply.data?.is_order_code !== 1) explain(reply.msg, order, order_type)
  else showToast(reply.msg)
  return false
}

/** Tells the person why they cannot buy it. If they have a call that is paid for already, the chat then offers that. */
async function explain(
  content: string,
  order: { service_id: number | string; mark_id: number | string; pages: string },
  kind?: number | string,
) {
  const isUnderstood = await showModal({ title: '温馨提示', content, confirmText: '我知道了' })
  if (isUnderstood && [2, 4, 6].includes(Number(kind))) events.emit('checkOrder_order_type', order)
}
