import { reactive, ref, toRef } from 'vue'
import { api } from '@/common/api'
import type { Answer } from '@/common/api/reply'
import { readAs } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { useFormDraft } from '@/common/use/useFormDraft'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import type { PagedList } from '@/common/use/usePagedList'
import { showModal, showToast } from '@/platform/messages'
import { onBack, onShow } from '@/platform/pages/page'
import { STILL_SENDING } from '@/platform/pages/state'
import type { Notice } from './notice'
import { parse } from './target'

/** The member of a notice that holds its answer: 1 is yes, 2 no. */
type Mark = 'end_staus' | 'af_status'

/**
 * Notices that ask for a refund or for the completion of an order. Each answer moves money, so it is sent once: when no
 * reply comes, the service is asked how the notice stands before anything is sent again.
 */
export function useAnswers(list: PagedList<Notice>, readAgain: (id: number) => Promise<Notice | undefined>) {
  /** The refund whose reason is being written. */
  const refund = ref<{ notice: Notice; agrees: boolean }>()
  const written = reactive({ notice: 0, reason: '' })
  const draft = useFormDraft(written, { name: 'refund_answer', onSentElsewhere: list.update })
  onShow(draft.catchUp)
  /** Notices whose answer got no reply. */
  const unsure = new Set<number>()

  onBack(() => {
    const isOpen = refund.value !== undefined
    refund.value = undefined
    return isOpen
  })

  function askForReason(notice: Notice, agrees: boolean) {
    if (draft.isElsewhere.value) return showToast(STILL_SENDING)
    if (notice.id !== written.notice) written.reason = ''
    written.notice = notice.id
    refund.value = { notice, agrees }
  }

  const [answerRefund, isAnswering] = useOneAtATime(async () => {
    if (!refund.value) return
    const { notice, agrees } = refund.value
    const end_opinion = written.reason.trim()
    if (!end_opinion) return showToast(`请输入${wordOf(agrees)}理由!`)
    const order_id = readAs({ order_id: 'text' }, parse(notice.user_content))?.order_id ?? ''
    const end_staus = agrees ? 1 : 2
    const answer = await draft.send(async () => {
      const answer = await settle(notice, 'end_staus', end_staus, () =>
        api.POSTORDERREFUNDOPERATIONV({ end_staus, order_id, end_opinion }),
      )
      // Also closes the question if the notice was answered on another phone. By now it may be about another refund.
      const isOver = list.items.some(({ id, end_staus }) => id === notice.id && end_staus)
      if (isOver && refund.value?.notice.id === notice.id) refund.value = undefined
      if (isOver && written.notice === notice.id) Object.assign(written, { notice: 0, reason: '' })
      return answer
    })
    if (answer) showToast(`${wordOf(answer === 1)}成功！`, { icon: 'success' })
  })

  const [answerCompletion] = useOneAtATime(async (notice: Notice, agrees: boolean) => {
    const content = '确认完成后收益会结算给倾听者，此笔订单将会结束'
    if (draft.isElsewhere.value) return showToast(STILL_SENDING)
    if (agrees && !(await showModal({ title: '订单完成提示', content }))) return
    const { user_content } = notice
    const answer = await draft.send(() =>
      settle(notice, 'af_status', agrees ? 1 : 2, () =>
        api.POSTORDERFINISHOPERATION({ staus: agrees ? 'T' : 'J', user_content }),
      ),
    )
    if (answer) showToast('操作成功！', { icon: 'success' })
  })

  /** Gives the answer that counts from now on; 0 when the notice is still open. */
  async function settle(notice: Notice, mark: Mark, answer: 1 | 2, send: () => Promise<Answer>) {
    const settled = await attempt(notice.id, mark, answer, send)
    const shown = list.items.find(({ id }) => id === notice.id)
    if (settled && shown) {
      shown[mark] = settled
      // A reading that has begun before would bring the question back, and each answer moves money.
      list.update()
    }
    return settled
  }

  async function attempt(id: number, mark: Mark, answer: 1 | 2, send: () => Promise<Answer>) {
    if (unsure.has(id)) {
      const known = await findOut(id, mark)
      if (known === undefined) tellFailure(null)
      if (known !== 0) return known ?? 0
    }
    const reply = await send()
    if (reply === null) {
      unsure.add(id)
      const known = await findOut(id, mark)
      if (known) return known
    }
    if (hasSucceeded(reply)) return answer
    if (reply === false) await list.update()
    return 0
  }

  async function findOut(id: number, mark: Mark) {
    const notice = await readAgain(id)
    if (notice) unsure.delete(id)
    return notice?.[mark]
  }

  return reactive({
    refund,
    reason: toRef(written, 'reason'),
    isAnswering,
    askForReason,
    answerRefund,
    answerCompletion,
  })
}

export const wordOf = (agrees: boolean) => (agrees ? '同意' : '拒绝')
