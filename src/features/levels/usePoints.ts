import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'

const Movement = shape({ name: 'text', create_time: 'text', type: 'number', integral: 'count' })
type Movement = Shaped<typeof Movement>

const PAGE_LENGTH = 20

/** What a listener's points came from and went for. */
export const usePoints = () =>
  usePagedList<Movement>({
    async load(page) {
      const reply = await api.POSTTEACHERLOG({ page, limit: PAGE_LENGTH }, { list: [Movement], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      return list && { list, count, hasMore: (page - 1) * PAGE_LENGTH + sentLength(list) < count }
    },
  })
