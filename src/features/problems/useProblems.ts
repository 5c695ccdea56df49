import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { useForm } from '@/common/use/useForm'
import { showToast } from '@/platform/messages'
import { type Choice, offeredOf, shownIn, Topic, tagsOf, toggleProblem, toggleTopic } from './choice'

interface Fields {
  choice: Choice
  question: string
}

interface Options {
  /** What is kept already. */
  read?(): Promise<Fields | undefined>
  send(fields: { tag: ReturnType<typeof tagsOf>; question: string }): Promise<Answer>
  onTaken(): unknown
  draft: string
}

/** What somebody wants solved most: a few topics or problems, and a few words. */
export function useProblems({ read, send, onTaken, draft }: Options) {
  const topics = shallowRef<Topic[]>([])

  const form = useForm({
    fields: { choice: [] as Choice, question: '' },
    draft,
    async read() {
      const [offered, kept] = await Promise.all([api.POSTUSERTAGGETTAGCATELIST({}, [Topic]), read?.()])
      if (!offered?.data || (read && !kept)) return
      topics.value = offered.data
      return kept ?? {}
    },
    checks: ({ choice }) => [[shownIn(choice, topics.value).length, 'choice', '请先选择一个你最想解决的问题']],
    send: ({ choice, question }) => send({ tag: tagsOf(choice, topics.value), question }),
    onTaken,
  })

  const offered = () => offeredOf(form.fields.choice, topics.value)
  function choose(next: Choice | undefined) {
    if (next) form.fields.choice = next
    else showToast('最多只能选择5个问题')
  }

  return reactive({
    form,
    topics,
    shown: computed(() => shownIn(form.fields.choice, topics.value)),
    toggleTopic: (id: number) => choose(toggleTopic(offered(), id)),
    toggleProblem: (topicId: number, id: number) => choose(toggleProblem(offered(), topicId, id)),
  })
}
