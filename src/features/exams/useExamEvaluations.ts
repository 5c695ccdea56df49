import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { onShow } from '@/platform/pages/page'

export const ExamEvaluation = shape({
  id: 'id',
  /** The author. */
  uid: 'id',
  /** 0 a text, 1 a voice. */
  type: 'number',
  /** The text, or the sound's path. */
  content: 'kept',
  /** Seconds. */
  duration: 'value',
  create_time: 'text',
  user: { headimg: 'text?', nickname: 'text', sock_online: 'flag' },
})
export type ExamEvaluation = Shaped<typeof ExamEvaluation>

/** What people say about a test, the latest first. */
export function useExamEvaluations(question_id: () => number | string, limit: number) {
  /** All of them, on the service. */
  const count = ref<number>()
  const list = usePagedList({
    key: (evaluation: ExamEvaluation) => evaluation.id,
    async load(page) {
      const fields = { limit, page, question_id: question_id() }
      const reply = await api.POSTEXAMEVALUATELIST(fields, { list: [ExamEvaluation], count: 'count' })
      const { list, count: all = 0 } = reply?.data ?? {}
      if (!list) return
      count.value = all
      return { list, hasMore: (page - 1) * limit + sentLength(list) < all }
    },
  })
  // Something may have been said on the page above.
  onShow(() => {
    if (list.state === 'ready' || list.state === 'end') list.update()
  })
  return { list, count }
}
