import { reactive } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { sentLength } from '@/common/api/shape'
import { useCounts } from '@/common/use/useCounts'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { onShow } from '@/platform/pages/page'
import { answer, Visitor } from './visitor'

const PAGE_LENGTH = 50
/** The messages tab shows the first hundred. */
const FIRST_PAGE = 3

export function useVisitorHistory() {
  const list = usePagedList<Visitor>({
    firstPage: FIRST_PAGE,
    key: ({ fans_id }) => fans_id,
    async load(page) {
      const reply = await InitialRequest(
        api.readVisitors,
        { uid: $user.userinfo.id, limit: PAGE_LENGTH, page },
        { list: [Visitor] },
      )
      const found = reply?.data?.list
      return found && { list: found, hasMore: sentLength(found) >= PAGE_LENGTH }
    },
  })
  const counts = useCounts()
  const { listen } = usePageScope()
  listen('sockMessageCount', counts.read)
  onShow(() => {
    counts.read()
    if ($user.token && (list.state === 'ready' || list.state === 'end')) list.update()
  })

  return reactive({
    list,
    counts,
    isOnline: ({ sock_online, online_state }: Visitor) => ($user.isListener ? online_state : sock_online) === 1,
    open: (visitor: Visitor) => answer(visitor, list.items),
  })
}
