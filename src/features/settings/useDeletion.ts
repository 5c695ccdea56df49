import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

const Reason = shape({
  id: 'id',
  name: 'text',
  /** 2 asks for the person's own words. */
  type: 'number',
})
type Reason = Shaped<typeof Reason>

const HOME_MS = 2000

/** Asks the service to delete the account. Until it has done so, the account stays as it is. */
export function useDeletion() {
  const leaveLater = useLeaveLater()
  const reasons = ref<Reason[]>([])
  const chosen = ref<Reason>()
  /** Kept when another reason is chosen. */
  const text = ref('')
  const isAsking = ref(false)

  async function readReasons() {
    const reply = await api.GETUSERDELETEREASON({}, [Reason])
    if (reply?.data) {
      reasons.value = reply.data
      chosen.value = reasons.value.find(({ id }) => id === chosen.value?.id)
    }
    return reply?.data
  }
  const { state, load } = usePageLoad(readReasons, { needsLogin: true })

  function next() {
    if (chosen.value) isAsking.value = true
    else showToast('请选择您的注销原因！')
  }

  const [submit, isSubmitting] = useOneAtATime(async () => {
    if (!$user.getToken() || !chosen.value) return
    const { id, type, name } = chosen.value
    const send = () => api.POSTCANCELLATION({ id, cancel_reason: needsWords(type) ? text.value : name })
    // When no answer comes, only asking once more tells whether the application stands.
    const reply = (await send()) ?? (await send())
    if (!hasSucceeded(reply)) return
    const isNew = reply.msg !== '您已申请'
    showToast(reply.msg, { icon: isNew ? 'success' : 'none' })
    if (isNew) await leaveLater(() => pages.switchTab('pages/home/home'), HOME_MS)
  })

  return { state, load, reasons, chosen, text, isAsking, next, submit, isSubmitting }
}

export const needsWords = (type?: number) => type === 2
