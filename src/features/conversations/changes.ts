import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'

// Unlike what a tab loads, these go on when the person leaves.
export const pinConversation = (mark_id: number) => settle(api.pinConversation({ mark_id, type: 2, topping_op: 1 }))
export const unpinConversation = (mark_id: number) => settle(api.pinConversation({ mark_id, type: 3, topping_op: 0 }))
export const deleteConversation = (mark_id: number) => settle(api.deleteConversation({ mark_id, type: 1 }))
export const deleteConversations = (ids: Iterable<number>) =>
  settle(api.deleteConversation({ mark_id: [...ids].join() }))
export const readAllMessages = () => settle(api.readMessages({ type: 2 }))

/** The reply of a change that was made; of any other the person has been told. */
async function settle(answer: Promise<Answer>) {
  const reply = await answer
  return hasSucceeded(reply) ? reply : undefined
}
