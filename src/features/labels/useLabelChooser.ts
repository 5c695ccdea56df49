import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { showToast } from '@/platform/messages'

interface Settings {
  /** The kind of label. */
  label_id: '1' | '2' | '4'
  most: number
  /** What the listener has already is not marked. */
  beginsEmpty?: boolean
  /** Whether one too many is answered. */
  tellsLimit?: boolean
}

/** Labels that the service offers. What is marked stays so while somebody adds one of their own on the way. */
export function useLabelChooser({ label_id, most, beginsEmpty, tellsLimit }: Settings) {
  const offered = shallowRef<string[]>([])
  /** In the order chosen. */
  const chosen = ref<string[]>([])
  const isTouched = ref(false)

  async function read() {
    const reply = await api.POSTPOSTHTLABEL({ label_id }, [{ text: 'text!', active: 'raw' }])
    if (!reply?.data) return false
    const texts = reply.data.map(({ text }) => text)
    const fresh = reply.data.filter(({ text, active }) => !offered.value.includes(text) && String(active) !== 'false')
    const kept = chosen.value.filter((text) => texts.includes(text))
    chosen.value = beginsEmpty ? kept : [...kept, ...fresh.map(({ text }) => text)]
    offered.value = texts
    return true
  }
  const { state, load } = usePageLoad(read, { needsLogin: true, isLive: true })

  return reactive({
    state,
    load,
    offered,
    chosen,
    isTouched,
    most,

    choose(texts: string[]) {
      isTouched.value = true
      if (texts.length <= Math.max(most, chosen.value.length)) chosen.value = texts
      else if (tellsLimit) showToast(`最多只能选${most}个标签`)
    },
  })
}

export type LabelChooser = ReturnType<typeof useLabelChooser>

/** As the service takes them. */
export const toEntries = (texts: string[]) => texts.map((text) => ({ text }))
