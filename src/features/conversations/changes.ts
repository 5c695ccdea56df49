import { post } from '@/common/api/endpoint'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'

// Unlike what a tab loads, these go on when the person leaves.
const pin = post<{ mark_id: number; type: 2 | 3; topping_op: 0 | 1 }>('im/Mark/topping')
const remove = post<{ mark_id: number | string; type?: 1 }>('im/Mark/V2_delete')
const read = post<{ type: 1 | 2 }>('mes/Message/upMessage')

export const pinConversation = (mark_id: number) => settle(pin({ mark_id, type: 2, topping_op: 1 }))
export const unpinConversation = (mark_id: number) => settle(pin({ mark_id, type: 3, topping_op: 0 }))
export const deleteConversation = (mark_id: number) => settle(remove({ mark_id, type: 1 }))
export const deleteConversations = (ids: Iterable<number>) => settle(remove({ mark_id: [...ids].join() }))
export const readAllMessages = () => settle(read({ type: 2 }))

/** The reply of a change that was made; of any other the person has been told. */
async function settle(answer: Promise<Answer>) {
  const reply = await answer
  return hasSucceeded(reply) ? reply : undefined
}
