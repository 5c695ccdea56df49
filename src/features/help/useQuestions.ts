import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { $store } from '@/common/store'
import { usePageLoad } from '@/common/use/usePageLoad'

const Question = shape({ id: 'id?', title: 'text' })
type Question = Shaped<typeof Question>

export interface QuestionGroup {
  title: string
  questions: Question[]
}

const groups = [
  { name: 'fw', title: '服务相关问题' },
  { name: 'zj', title: '资金相关问题' },
  { name: 'gn', title: '功能相关问题' },
  { name: 'qtz', title: '倾听者相关问题' },
] as const

/** What people ask again and again, by subject. Where nothing is sold, only what the app can do. */
export function useQuestions() {
  const lists = shallowRef<Partial<Record<string, Question[]>>>({})

  const { state, load } = usePageLoad(async () => {
    const reply = await api.POSTPROBLEMLIST({}, { fw: [Question], zj: [Question], gn: [Question], qtz: [Question] })
    if (reply?.data) lists.value = reply.data
    return reply?.data
  })

  const shown = computed(() =>
    groups.flatMap(({ name, title }) => {
      const questions = lists.value[name]
      return questions?.length && (!$store.hide_payment_ios || name === 'gn') ? [{ title, questions }] : []
    }),
  )

  return reactive({ state, load, groups: shown })
}
