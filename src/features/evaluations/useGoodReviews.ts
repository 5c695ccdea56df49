import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'

const GoodReview = shape({
  /** Missing, or empty, where somebody wrote without their name. */
  users: { headimg: 'text?', nickname: 'text!' },
  is_option: 'flag',
  cacsi: 'number',
  create_time: 'text?',
  buy: 'text?',
  content: 'kept',
  teacher: {
    id: 'id',
    headimg: 'text?',
    nickname: 'text?',
    age: 'value',
    position: 'text?',
    constellation: 'text?',
    label: ['text'],
  },
})
export type GoodReview = Shaped<typeof GoodReview>

const PAGE_LENGTH = 15

/** What the service holds up as the best that was said of listeners. */
export const useGoodReviews = () =>
  usePagedList<GoodReview>({
    async load(page) {
      const reply = await api.GETEVALUATEREVIEWS({ limit: PAGE_LENGTH, page }, { list: [GoodReview], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      return list && { list, count, hasMore: sentLength(list) > 0 && page * PAGE_LENGTH < count }
    },
  })
