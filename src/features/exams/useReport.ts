import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'

const Report = shape({
  /** Markup of the service, whose signs come as entities. */
  result: { content: 'text?' },
  question: { id: 'id', name: 'text', question_item_count: 'number' },
})

/** What the answers to a test say about the person. */
export function useReport() {
  const { order_sn = '' } = usePage().query
  const report = ref<Shaped<typeof Report>>()
  const { state, load } = usePageLoad(
    async () => {
      const reply = order_sn && (await api.POSTEXAMORDERREAD({ order_sn }, Report))
      if (reply && reply.code === 1 && reply.data?.question) report.value = reply.data
      return report.value
    },
    { needsLogin: true },
  )
  return reactive({
    ...{ state, load },
    exam: computed(() => report.value?.question),
    content: computed(() => readEntities(report.value?.result?.content ?? '')),
  })
}

const entities = [
  ['&lt;', '<'],
  ['&gt;', '>'],
  ['&amp;', '&'],
  ['&quot;', '"'],
  ['&apos;', "'"],
] as const

const readEntities = (text: string) => entities.reduce((read, [entity, sign]) => read.replaceAll(entity, sign), text)
