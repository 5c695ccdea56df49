import { computed, reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { ExamAnswer } from '@/common/api/exam'
import { type Shaped, shape } from '@/common/api/shape'
import { orArrived } from '@/common/api/success'
import { leavePage } from '@/common/use/leavePage'
import { useFormDraft } from '@/common/use/useFormDraft'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showModal } from '@/platform/messages'
import { onBack, onLoad, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const Question = shape({ id: 'id', name: 'text', option: [{ id: 'id', name: 'text' }] })
const Questions = shape({
  list: [Question],
  options: [{ question_item_id: 'id', question_item_option_id: 'id' }],
  option_array: 'raw',
})

interface Progress {
  /** What the person has answered. */
  answers: ExamAnswer[]
  /**
   * The option that is marked, for each question from the first to the present one. A question begins with its first
   * option marked: that is no answer yet.
   */
  marks: number[]
}

const MOST_TRIES = 3
const RETRY_MS = 400
/** So long a question takes no second tap: a double tap must not answer the next question as well. */
const TURN_MS = 300

/** One question after another, until the answers are handed in or kept for later. */
export function useAnswering() {
  const page = usePage<'pages/module_home/exam/begin'>()
  const leaveLater = useLeaveLater()
  const { order_sn = '', id = '' } = page.query
  const questions = ref<Shaped<typeof Question>[]>([])
  const form = reactive<{ progress: Progress }>({ progress: { answers: [], marks: [0] } })
  const draft = useFormDraft(form, { name: `exam_${order_sn}`, load: begin })
  let isSaved = false

  const { state, load } = usePageLoad(readQuestions, { needsLogin: true })
  /** Until the answers have been read anew, the first question would stand there as if there were none. */
  function begin() {
    state.value = 'loading'
    return load()
  }
  async function readQuestions(tries = 1): Promise<boolean> {
    const reply = order_sn && (await api.POSTEXAMQUESTIONITEMLIST({ question_id: id, order_sn }, Questions))
    if (!reply) return false
    if (reply.code !== 1 && tries < MOST_TRIES) {
      await new Promise((done) => setTimeout(done, RETRY_MS))
      return readQuestions(tries + 1)
    }
    const { list = [], options = [], option_array } = (reply.code === 1 && reply.data) || {}
    const marks = Array.isArray(option_array) ? option_array.map(Number) : []
    questions.value = list
    draft.fill({ progress: { answers: options, marks: marks.length ? marks.slice(0, list.length) : [0] } })
    return list.length > 0
  }

  onLoad(async () => {
    if (!id) return
    const reply = await api.POSTEXAMQUESTIONREAD({ id }, { name: 'text' })
    if (reply?.data) page.title.value = reply.data.name
  })

  const place = computed(() => form.progress.marks.length - 1)
  const question = computed(() => questions.value[place.value])
  const mark = computed(() => form.progress.marks[place.value])
  const isLast = computed(() => place.value === questions.value.length - 1)

  const isAbout = (item: { id: number }) => (answer: ExamAnswer) => answer.question_item_id === item.id
  const without = (item: { id: number }) => form.progress.answers.filter((answer) => !isAbout(item)(answer))
  const asAnswer = ({ id, option }: Shaped<typeof Question>, chosen = 0) => ({
    question_item_id: id,
    question_item_option_id: option?.[chosen]?.id ?? 0,
  })

  function choose(option: number) {
    if (!question.value) return
    form.progress.answers = [...without(question.value), asAnswer(question.value, option)]
    form.progress.marks[place.value] = option
    isSaved = false
  }

  const [next, isAdvancing] = useOneAtATime(async () => {
    if (!question.value || isLast.value) return
    if (!form.progress.answers.some(isAbout(question.value))) choose(mark.value)
    const following = questions.value[place.value + 1]
    const known = form.progress.answers.find(isAbout(following))?.question_item_option_id
    const option = following.option?.findIndex(({ id }) => id === known) ?? 0
    form.progress.marks.push(Math.max(0, option))
    await turn()
  })

  const [previous, isReturning] = useOneAtATime(async () => {
    if (!question.value || place.value === 0) return
    form.progress.answers = without(question.value)
    form.progress.marks.pop()
    await turn()
  })
  function turn() {
    page.scrollTo(0)
    return new Promise((done) => setTimeout(done, TURN_MS))
  }

  /**
   * The answers in the order of the questions. A question that was skipped counts with its marked option, and so does
   * the last one: the service wants an answer there.
   */
  const listAnswers = () =>
    questions.value.flatMap((item, at) => {
      const isPassed = at < place.value || at === questions.value.length - 1
      return form.progress.answers.find(isAbout(item)) ?? (isPassed ? asAnswer(item, form.progress.marks[at]) : [])
    })

  /** Only a test that has been handed in has a report. */
  const hasReport = async () =>
    (await api.POSTEXAMORDERREAD({ order_sn }, { result: { content: 'text' } }))?.data?.result?.content

  const [save, isSaving] = useOneAtATime(async (type: 0 | 1) => {
    const fields = { order_sn, type, option: listAnswers() }
    const send = () => orArrived(api.POSTEXAMORDERSAVEOPTION(fields), async () => type === 0 && hasReport())
    if (!(await draft.save(send))) return false
    isSaved = true
    return true
  })

  const [submit, isSubmitting] = useOneAtATime(async () => {
    if (await save(0)) await leaveLater(() => pages.replace('pages/module_home/exam/results', { order_sn }), 0)
  })

  onBack(() => {
    if (isSaved || isSaving.value || !form.progress.answers.length) return false
    leave()
    return true
  })
  const [leave] = useOneAtATime(async () => {
    const content = '您的心理测试未完成测试，是否确定返回，返回则存为【未完成测试】，可在“我的测试”中查看；'
    const isSure = await showModal({ title: '温馨提示', content })
    if (isSure === false) return
    // A person who goes back once more while the question is open leaves without saving: the phone has the answers.
    const isDone = isSure === undefined || (await save(1))
    // A call has come up, or the session has ended: this page must not close another one.
    if (!page.isTop() || !$user.getToken()) return
    if ((isDone || (await isContentWithPhone()) !== false) && page.isTop()) await leavePage()
  })
  /** The answers could not be saved: offers to leave all the same, since they are kept on this phone. */
  const isContentWithPhone = () =>
    showModal({
      title: '还没有保存成功',
      content: '您的答案已留在这部手机上，下次打开会从这里继续。',
      confirmText: '先离开',
      cancelText: '继续答题',
    })

  return reactive({
    state: computed(() => (draft.isElsewhere.value ? 'sending' : state.value)),
    ...{ load, questions, question, place, mark, isLast },
    ...{ choose, next, previous, submit },
    /** Also until the report has opened. */
    isSaving: computed(() => isSaving.value || isSubmitting.value),
    isTurning: computed(() => isAdvancing.value || isReturning.value),
  })
}
