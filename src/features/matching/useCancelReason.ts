import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { leavePage } from '@/common/use/leavePage'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { hasComeAbout } from './outcome'
import { readOrdering } from './request'
import { useSignedRequest } from './useSignedRequest'

const Reason = shape({ id: 'id', name: 'text' })

/** From here back to the form: this page, the one that asks the person to wait, and the choice of a listener. */
const PAGES_TO_FORM = 3

/** Cancels a request for which listeners have signed up. */
export function useCancelReason() {
  const leaveLater = useLeaveLater()
  const reasons = ref<Shaped<typeof Reason>[]>([])
  const chosen = ref(0)
  const { state, load, needed: order } = useSignedRequest('order_data', readReasons)

  async function readReasons() {
    const reply = await api.GETMATCHORDERGETCONFIG({}, { cancelReasonsList: [Reason] })
    reasons.value = reply?.data?.cancelReasonsList ?? []
    return reply?.data
  }

  const [submit, isBusy] = useOneAtATime(async () => {
    if (!chosen.value) return showToast('请选择取消原因！')
    const reply = await api.GETMATCHCANCEL({ order_id: order.value?.order_id ?? '', cancel_id: chosen.value })
    if (!(await hasComeAbout(reply, isOver))) return
    // With another code the request has ended in some other way, and the person has been told.
    if (reply === null || reply.code === 1) showToast('已为您取消倾诉', { icon: 'success' })
    await leaveLater(() => leavePage(PAGES_TO_FORM))
  })

  return reactive({ state, load, reasons, chosen, submit, isBusy })
}

async function isOver() {
  const now = await readOrdering()
  return now !== undefined && !now.order_data
}
