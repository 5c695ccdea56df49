import { reactive, ref, shallowRef, toRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { closeAtBack } from '@/common/use/closeAtBack'
import { useFormDraft } from '@/common/use/useFormDraft'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { openReport } from '@/features/reports/openReport'
import { showActions, showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { STILL_SENDING } from '@/platform/pages/state'
import { type Evaluation, isAnonymous } from './evaluation'

export type EvaluationActions = ReturnType<typeof useEvaluationActions>

interface Shown {
  /** The evaluations on the page, which may have been read again since the tap. */
  list(): readonly Evaluation[] | undefined
  /** Tells what has become of a reply whose answer was lost. */
  readAnew(): Promise<unknown>
}

/** What a listener does with what is said of them: features it, replies once, reports it. The entry shows it at once. */
export function useEvaluationActions({ list, readAnew }: Shown) {
  const asShown = (evaluation: Evaluation) => list()?.find(({ id }) => id === evaluation.id) ?? evaluation

  /** The one that is being answered, or was last. */
  const answered = shallowRef<Evaluation>()
  const isReplying = ref(false)
  closeAtBack(isReplying, false)
  /** A reply, and to which evaluation: closed in the middle of it, the app still has it. */
  const draft = reactive({ id: 0, text: '' })
  const {
    isElsewhere,
    send: sendDraft,
    catchUp,
  } = useFormDraft(draft, { name: 'evaluationReply', onSentElsewhere: readAnew })
  onShow(catchUp)

  const [feature] = useOneAtATime(async (evaluation: Evaluation) => {
    const is_option = evaluation.is_option ? 0 : 1
    if (!hasSucceeded(await api.POSTEVALUATEISOPTION({ id: evaluation.id, is_option }))) return
    asShown(evaluation).is_option = is_option
    showToast(is_option ? '设置成功' : '取消成功', { icon: 'success' })
  })

  function reply(evaluation: Evaluation) {
    if (isReplying.value) return
    if (isElsewhere.value) return showToast(STILL_SENDING)
    if (evaluation.id !== draft.id) Object.assign(draft, { id: evaluation.id, text: '' })
    answered.value = evaluation
    isReplying.value = true
  }

  const report = (evaluation: Evaluation) =>
    openReport('orderEvaluation', {
      uid: evaluation.uid ?? '',
      content: evaluation.id,
      isAnonymous: isAnonymous(evaluation),
    })

  /** The id of the evaluation whose last reply got no answer: that reply may have arrived. */
  let doubtful = 0

  const [send, isSending] = useOneAtATime(() => sendDraft(sendReply))
  async function sendReply() {
    const evaluation = answered.value
    const content = draft.text.trim()
    if (!evaluation || !content) return
    if (evaluation.id === doubtful && (await isAnswered(evaluation))) return finish(evaluation)

    doubtful = evaluation.id
    const sending = api.GETCOMMENTSCREATE({ evaluate_id: evaluation.id, type: 1, content })
    if (!hasSucceeded(await orArrived(sending, () => isAnswered(evaluation)))) return
    const shown = asShown(evaluation)
    if (shown.reply_open) shown.comments = [...(shown.comments ?? []), { name: '倾听师回复', content }]
    shown.reply_open = false
    finish(evaluation)
  }

  async function isAnswered(evaluation: Evaluation) {
    await readAnew()
    return asShown(evaluation).reply_open === false
  }

  function finish(evaluation: Evaluation) {
    // The listener may be writing a reply to another evaluation by now.
    if (evaluation !== answered.value) return
    isReplying.value = false
    Object.assign(draft, { id: 0, text: '' })
  }

  return reactive({
    answered,
    isReplying,
    isSending,
    text: toRef(draft, 'text'),
    reply,
    send,

    async openMenu(evaluation: Evaluation) {
      if (!evaluation.is_pop) return
      const choices: [name: string, act: (evaluation: Evaluation) => unknown][] = [
        [evaluation.is_option ? '取消精选' : '精选', feature],
        ...(evaluation.reply_open ? [['回复', reply] as [string, typeof reply]] : []),
        ['举报评价', report],
      ]
      const place = await showActions(choices.map(([name]) => name))
      await choices[place]?.[1](evaluation)
    },
  })
}
