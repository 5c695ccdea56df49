import { api } from '@/common/api'
import type { Track } from '@/common/api/articles'
import { usePagedList } from '@/common/use/usePagedList'

const PAGE_LENGTH = 10

/** The sounds of a category. Without `isCounted` the list ends with a page that is not full. */
export const useTracks = (category: () => string | number, isCounted = false) =>
  usePagedList<Track>({
    firstPage: 0,
    key: ({ id }) => id,
    async load(page) {
      const reply = await api.POSTAUDIOLIST({ cid: category(), page, show: PAGE_LENGTH })
      if (!reply || !reply.data) return
      const { list = [], count = 0 } = reply.data
      const hasMore = isCounted ? page * PAGE_LENGTH + list.length < count : list.length === PAGE_LENGTH
      return { list, hasMore }
    },
  })
