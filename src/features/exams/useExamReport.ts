import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { useExamEvaluations } from './useExamEvaluations'

const Report = shape({
  /** Markup of the service, whose signs come as codes. */
  result: { content: 'text?' },
  question: { id: 'id', name: 'text', question_item_count: 'number' },
})

/** What the answers to a test say about the person. */
export function useExamReport() {
  const { order_sn = '' } = usePage<'pages/module_home/exam/results'>().query
  const report = ref<Shaped<typeof Report>>()
  const question_id = () => report.value?.question?.id ?? ''
  const { list: evaluations, count } = useExamEvaluations(question_id, 2)
  const { state, load } = usePageLoad(
    async () => {
      const reply = order_sn && (await api.POSTEXAMORDERREAD({ order_sn }, Report))
      if (reply && reply.code === 1 && reply.data?.question) {
        report.value = reply.data
        evaluations.refresh()
      }
      return report.value
    },
    { needsLogin: true },
  )
  return reactive({
    ...{ state, load, evaluations, count },
    exam: computed(() => report.value?.question),
    content: computed(() => report.value?.result?.content ?? ''),
    openEvaluations: () => pages.push('pages/module_home/exam/evaluation', { question_id: question_id() }),
  })
}
