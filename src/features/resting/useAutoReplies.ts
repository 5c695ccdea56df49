import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { holds, isUnset } from '@/common/api/shape'
import { hasSucceeded, orArrived } from '@/common/api/success'
import { newestAnswer } from '@/common/use/newest'
import { useForm } from '@/common/use/useForm'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'

type Name = 'is_rest_reply' | 'is_first_reply'

/** What the service writes while a listener rests: four texts, sent together, and two switches that save by themselves. */
export function useAutoReplies() {
  /** The service sends other values, too: only the number 1 means on. */
  const isOn = ref<Record<Name, boolean>>({ is_rest_reply: false, is_first_reply: false })

  const [readSwitches, outdate] = newestAnswer(async (isWanted) => {
    const data = (await api.POSTAUTOREPLY({}, { is_first_reply: 'raw', is_rest_reply: 'raw' }))?.data
    if (!isUnset(data) && !holds(data, 'is_first_reply', 'is_rest_reply')) return false
    const { is_first_reply, is_rest_reply } = data ?? {}
    // Each change sends both switches: an answer from before the last one would switch the other back.
    if (isWanted()) isOn.value = { is_first_reply: is_first_reply === 1, is_rest_reply: is_rest_reply === 1 }
    return true
  })

  async function readTexts() {
    const reply = await api.POSTAUTOREP({}, { text1: 'text', text2: 'text', text3: 'text', text4: 'text' })
    if (!reply?.data) return
    const { text1, text2, text3, text4 } = reply.data
    return { text1, text2, text3, text4 }
  }

  const form = useForm({
    fields: { text1: '', text2: '', text3: '', text4: '' },
    draft: 'autoReplies',
    async read() {
      const [texts, areSwitchesKnown] = await Promise.all([readTexts(), readSwitches()])
      return areSwitchesKnown && texts
    },
    send: (fields) => api.POSTSAVEAUTOREP(fields),
    onTaken({ msg }) {
      showToast(msg || '保存成功', { icon: 'success' })
      readSwitches()
    },
  })
  onShow(() => form.state === 'ready' && form.load())

  const [change, isChanging] = useOneAtATime(async (name: Name, value: boolean) => {
    const next = { ...isOn.value, [name]: value }
    const fields = { is_first_reply: next.is_first_reply ? 1 : 0, is_rest_reply: next.is_rest_reply ? 1 : 0 }
    const reply = await orArrived(api.POSTSETAUTOREPLY(fields), async () => {
      await readSwitches()
      return isOn.value[name] === value
    })
    outdate()
    if (hasSucceeded(reply)) isOn.value = next
  })

  return reactive({ form, isOn, isChanging, change })
}
