import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useForm } from '@/common/use/useForm'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'

type Name = 'is_rest_reply' | 'is_first_reply'

/** What the service writes while a listener rests: four texts, sent together, and two switches that save by themselves. */
export function useAutoReplies() {
  const form = useForm({
    fields: { text1: '', text2: '', text3: '', text4: '' },
    draft: 'autoReplies',
    async read() {
      const reply = await api.POSTAUTOREP({}, { text1: 'text', text2: 'text', text3: 'text', text4: 'text' })
      return reply && (reply.data ?? {})
    },
    send: (fields) => api.POSTSAVEAUTOREP(fields),
    onTaken({ msg }) {
      showToast(msg, { icon: 'success' })
      switches.load()
    },
  })
  onShow(() => form.state === 'ready' && form.load())

  /** Only the number 1 is on. Unknown until it has been read. */
  const isOn = ref<Record<Name, boolean>>()
  const switches = usePageLoad(
    async () => {
      const reply = await api.POSTAUTOREPLY({}, { is_first_reply: 'raw', is_rest_reply: 'raw' })
      if (!reply?.data) return false
      const { is_first_reply, is_rest_reply } = reply.data
      isOn.value = { is_first_reply: is_first_reply === 1, is_rest_reply: is_rest_reply === 1 }
      return true
    },
    { needsLogin: true, isLive: true },
  )

  const [change, isChanging] = useOneAtATime(async (name: Name, value: boolean) => {
    const next = { ...(isOn.value as Record<Name, boolean>), [name]: value }
    const fields = { is_first_reply: next.is_first_reply ? 1 : 0, is_rest_reply: next.is_rest_reply ? 1 : 0 }
    if (hasSucceeded(await api.POSTSETAUTOREPLY(fields))) isOn.value = next
  })

  return reactive({ form, isOn, isChanging, change })
}
