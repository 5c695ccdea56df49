import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'

const PAGE_LENGTH = 10

const Track = shape({
  id: 'id',
  img: 'text',
  title: 'text',
  author: 'text',
  /** How often it has been played. */
  reading: 'count',
})
export type Track = Shaped<typeof Track>

/** The sounds of a category. Without `isCounted` the list ends with a page that is not full. */
export const useTracks = (category: () => string | number, isCounted = false) =>
  usePagedList<Track>({
    firstPage: 0,
    key: ({ id }) => id,
    async load(page) {
      const reply = await api.POSTAUDIOLIST(
        { cid: category(), page, show: PAGE_LENGTH },
        { list: [Track], count: 'count' },
      )
      if (!reply?.data?.list) return
      const { list, count } = reply.data
      const sent = sentLength(list)
      const hasMore = isCounted ? page * PAGE_LENGTH + sent < count : sent === PAGE_LENGTH
      return { list, hasMore }
    },
  })
