import { post } from '@/common/api/endpoint'
import type { Answer } from '@/common/api/reply'
import { notice, showToast } from '@/platform/messages'

// Unlike what a tab loads, these go on when the person leaves.
const pin = post<{ mark_id: number; type: 2 | 3; topping_op: 0 | 1 }>('im/Mark/topping')
const remove = post<{ mark_id: number | string; type?: 1 }>('im/Mark/V2_delete')
const read = post<{ type: 1 | 2 }>('mes/Message/upMessage')

export const pinConversation = (mark_id: number) => settle(pin({ mark_id, type: 2, topping_op: 1 }))
export const unpinConversation = (mark_id: number) => settle(pin({ mark_id, type: 3, topping_op: 0 }))
export const deleteConversation = (mark_id: number) => settle(remove({ mark_id, type: 1 }))
export const deleteConversations = (ids: Iterable<number>) => settle(remove({ mark_id: [...ids].join() }))
export const readAllMessages = () => settle(read({ type: 2 }))

/** The reply of a change that was made. Otherwise the person is told, if the service's own words are not on the screen. */
async function settle(answer: Promise<Answer>) {
  const reply = await answer
  if (reply && reply.code === 1) return reply
  if (reply) showToast(reply.msg)
  else if (notice.value?.kind !== 'toast') showToast('没有成功，请检查网络后再试')
}
