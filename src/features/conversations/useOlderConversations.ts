import { reactive } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { useCounts } from '@/common/use/useCounts'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onBack, onShow } from '@/platform/pages/page'
import { Conversation } from './conversation'
import { useConversationActions } from './useConversationActions'

/** The messages tab shows the first one. */
const FIRST_PAGE = 2

export function useOlderConversations() {
  const list = usePagedList<Conversation>({
    firstPage: FIRST_PAGE,
    key: ({ mark_id }) => mark_id,
    async load(page) {
      const reply = await InitialRequest(
        api.POSTRECOMMENDEDLIST,
        { uid: $user.userinfo.id, page },
        { list_data: { list: [Conversation] }, unread_count: 'number' },
      )
      const found = reply?.data?.list_data?.list
      // A count of 0 stands for the end; most pages come without one.
      return found && { list: found, hasMore: found.length > 0 && reply.data?.unread_count !== 0 }
    },
  })
  const counts = useCounts()
  const actions = useConversationActions({
    list: () => list.items,
    onPinned: list.update,
    readAgain: list.update,
    onDeleted(ids) {
      list.remove(...ids)
      counts.read()
    },
  })

  const { listen } = usePageScope()
  listen('sockMessageCount', counts.read)
  listen('conversationRead', ({ mark_id }) => {
    for (const row of list.items) if (String(row.mark_id) === String(mark_id)) row.number = 0
  })
  onShow(() => {
    actions.reset()
    counts.read()
    if ($user.token && (list.state === 'ready' || list.state === 'end')) list.update()
  })
  onBack(actions.dismiss)

  return reactive({ list, counts, actions })
}
