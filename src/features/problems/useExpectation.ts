import { api } from '@/common/api'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useSaveQuestion } from '@/common/use/useSaveQuestion'
import { showToast } from '@/platform/messages'
import { type Choice, shownIn, toggleProblem, toggleTopic } from './choice'
import { useProblems } from './useProblems'

const Kept = { question: 'text', tags: [{ id: 'id', children: [{ id: 'id' }] }] } as const

/** Changing what one wants solved. */
export function useExpectation() {
  const leaveLater = useLeaveLater()
  /** What the service has. */
  let kept: Choice = []

  const problems = useProblems({
    draft: 'expectation',
    async read() {
      const reply = await api.POSTUSERTAGEDITTAGQUESTION({}, Kept)
      if (!reply?.data) return
      const { question, tags = [] } = reply.data
      kept = tags.map(({ id, children = [] }) => ({ id, children: children.map((child) => child.id) }))
      return { question, choice: readChoice(tags) }
    },
    send: api.POSTUSERTAGUPDATEAGQUESTION,
    async onTaken() {
      kept = form.fields.choice
      showToast('保存成功')
      await leaveLater()
    },
  })
  const { form } = problems

  const isSame = () => idsOf(problems.shown) === idsOf(shownIn(kept, problems.topics))
  // Asks only about changed topics: changed words are kept as a draft and need no question.
  useSaveQuestion(
    '您选择期望解决问题有进行修改，未进行保存，是否进行保存？',
    () => form.state === 'ready' && !isSame(),
    form,
  )

  return problems
}

const idsOf = (chosen: readonly { id: number }[]) =>
  chosen
    .map(({ id }) => id)
    .sort((one, other) => one - other)
    .join()

/** As if tapped one after another: more than are allowed are not taken over. */
function readChoice(tags: { id: number; children?: { id: number }[] }[]) {
  let choice: Choice = []
  const take = (next: Choice | undefined) => {
    if (next) choice = next
    else showToast('最多只能选择5个问题')
  }
  for (const { id, children = [] } of tags) {
    take(toggleTopic(choice, id))
    for (const child of children) take(toggleProblem(choice, id, child.id))
  }
  return choice
}
