import { api } from '@/common/api'
import { usePagedList } from '@/common/use/usePagedList'
import { Store } from './store'

const PAGE_LENGTH = 10

export const useStores = () =>
  usePagedList<Store>({
    key: ({ id }) => id,
    async load(page) {
      const reply = await api.POSTSHOPGETPAGELIST({ page, limit: PAGE_LENGTH }, { list: [Store], count: 'count' })
      const { list, count } = reply?.data ?? {}
      return list && { list, hasMore: page * PAGE_LENGTH < (count ?? 0) }
    },
  })
