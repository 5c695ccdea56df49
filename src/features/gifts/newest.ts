import { api } from '@/common/api'
import type { Kind } from '@/features/chat/kinds'
import { SavedMessage } from '@/features/chat/message'

/**
 * The id of the newest message in a conversation. Asked again with that id as `since`, it gives a higher one only if a
 * message of this kind has come after it: then the gift has arrived, however much they have written meanwhile. Undefined
 * when the service did not answer.
 */
export async function readNewest(kind: Kind, mark_id: string, since?: number) {
  let reached = Number.POSITIVE_INFINITY
  for (let page = 1; ; page++) {
    const reply = await api.POSTCHATGETLISTS({ mark_id, page, limit: 20, is_read: 0 }, { list: [SavedMessage] })
    const list = reply?.data?.list
    if (!list) return
    if (since === undefined) return Math.max(0, ...list.map(({ mid }) => mid))
    const given = list.find(({ type, mid }) => type === kind && mid > since)
    const oldest = Math.min(...list.map(({ mid }) => mid))
    if (given || oldest <= since || oldest >= reached) return given?.mid ?? since
    reached = oldest
  }
}
