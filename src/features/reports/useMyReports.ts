import { ref } from 'vue'
import { api } from '@/common/api'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { usePage } from '@/platform/pages/page'
import { Report, Review } from './record'
import { unknownPerson } from './reported'

const PAGE_LENGTH = 20

/** One's own reports, by how they stand. */
export function useMyReports() {
  const type = ref(Number(usePage<'pages/module_my/reportingCenter/myReport'>().query.type) || Review.Pending)

  const list = usePagedList({
    key: ({ order_id }: Report) => order_id,
    filter: () => ({ review_status: type.value }),
    async load(page, filter) {
      const fields = { page, limit: PAGE_LENGTH, ...filter }
      const reply = await api.POSTREPORTGETPAGELIST(fields, { list: [Report], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      return list && { list: list.map(withoutName), hasMore: page * PAGE_LENGTH < count }
    },
  })
  usePageScope().listen('confirmRevoke', (order_id) => list.remove(order_id))

  function show(review: number) {
    type.value = review
    list.refresh()
  }

  return { type, list, show }
}

/** An anonymous person stays anonymous to whoever has reported them. */
const withoutName = (report: Report) => (report.is_anonymous ? { ...report, reported: unknownPerson } : report)
