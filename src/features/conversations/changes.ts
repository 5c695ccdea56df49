import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded } from '@/common/api/success'
import type { RowId } from './conversation'

// Unlike what a tab loads, these go on when the person leaves.
export const pinConversation = (mark_id: number) => settle(api.pinConversation({ mark_id, type: 2, topping_op: 1 }))
export const unpinConversation = (mark_id: number) => settle(api.pinConversation({ mark_id, type: 3, topping_op: 0 }))
export const deleteRow = (mark_id: RowId) => api.deleteConversation({ mark_id, type: 1 })
/** Conversations first, then kinds of notices. */
export const deleteRows = (ids: RowId[]) => {
  const isKind = (id: RowId) => Number(typeof id === 'string')
  return api.deleteConversation({ mark_id: [...ids].sort((a, b) => isKind(a) - isKind(b)).join() })
}
export const readAllMessages = () => settle(api.readMessages({ type: 2 }))
export const readAllVisits = () => settle(api.readMessages({ type: 1 }))

/** The reply of a change that was made; of any other the person has been told. */
async function settle(answer: Promise<Answer>) {
  const reply = await answer
  return hasSucceeded(reply) ? reply : undefined
}
