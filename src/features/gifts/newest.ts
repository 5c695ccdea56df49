import { api } from '@/common/api'
import type { Kind } from '@/features/chat/kinds'
import { SavedMessage } from '@/features/chat/message'

/**
 * The id of the newest message of this kind in a conversation. After a lost answer a newer one says that the gift has
 * arrived. 0 when there is none, undefined when the service did not answer.
 */
export async function readNewest(kind: Kind, mark_id: string) {
  const reply = await api.POSTCHATGETLISTS({ mark_id, page: 1, limit: 20, is_read: 0 }, { list: [SavedMessage] })
  const given = reply?.data?.list?.filter(({ type }) => type === kind)
  return given && Math.max(0, ...given.map(({ mid }) => mid))
}
