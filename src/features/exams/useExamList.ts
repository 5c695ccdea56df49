import { api } from '@/common/api'
import type { ExamFilter } from '@/common/api/exam'
import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { Exam } from './exam'

/** Tests, page by page, narrowed to what is chosen. */
export const useExamList = (limit: number, filter: () => ExamFilter) =>
  usePagedList<Exam, ExamFilter>({
    filter,
    key: ({ id }) => id,
    async load(page, chosen) {
      const reply = await api.POSTEXAMPAGERLIST({ ...chosen, limit, page }, { list: [Exam], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      return list && { list, hasMore: (page - 1) * limit + sentLength(list) < count }
    },
  })
