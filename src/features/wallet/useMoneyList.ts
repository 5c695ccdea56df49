import type { Answer } from '@/common/api/reply'
import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'

const LIMIT = 20

interface Records<Item> {
  list?: Item[]
  /** How many there are in all. */
  count?: number
}

interface Source<Item, Filter> {
  /** Without it a full page may be followed by another one. */
  endsByCount?: boolean
  filter?(): Filter
  ask(place: { limit: number; page: number }, filter: Filter): Promise<Answer<Records<Item>>>
}

/** Records of money have no id: two equal gifts in one minute are two lines. Signed-out people have none. */
export function useMoneyList<Item, Filter extends object = object>({ ask, endsByCount, filter }: Source<Item, Filter>) {
  let pageLength = 0
  return usePagedList<Item, Filter>({
    filter,
    async load(page, chosen) {
      if (!$user.getToken()) return { list: [], hasMore: false, count: 0 }
      const { list, count = 0 } = (await ask({ limit: LIMIT, page }, chosen))?.data ?? {}
      if (!list) return
      const length = sentLength(list)
      if (page === 1) pageLength = length
      const hasMore = endsByCount ? length > 0 && (page - 1) * pageLength + length < count : length === LIMIT
      return { list, hasMore, count }
    },
  })
}
