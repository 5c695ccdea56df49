import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePage } from '@/platform/pages/page'
import { Evaluation } from './evaluation'

const LIMIT = 20

/** What is said most often, and by how many. */
const Summary = shape({ text: 'text!', num: 'count', active: 'flag' })

/** What people say of one listener. */
export function useEvaluations() {
  const { query } = usePage<'pages/module_utterance/evaluate'>()
  const summary = ref<Shaped<typeof Summary>[]>([])
  /** Leaves out the evaluations that the service has written for people who wrote none. */
  const isManualOnly = ref(false)

  const list = usePagedList({
    key: ({ id }: Evaluation) => id,
    filter: () => ({ type: isManualOnly.value ? '0' : '' }),
    async load(page, filter) {
      const fields = { ...filter, uid: query.id, page, limit: LIMIT }
      const reply = await api.POSTORDERPINGJIA(fields, { list: [Evaluation], tagList: [Summary], list_count: 'count' })
      if (!reply?.data) return
      const { list = [], tagList = [], list_count } = reply.data
      summary.value = tagList
      return { list, hasMore: (page - 1) * LIMIT + sentLength(list) < list_count }
    },
  })

  return reactive({
    list,
    summary,
    isManualOnly,
    toggleManual() {
      isManualOnly.value = !isManualOnly.value
      return list.refresh()
    },
  })
}
