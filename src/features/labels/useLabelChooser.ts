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
    const labels = reply.data.map(({ text, active }) => ({ text, isHeld: String(active) !== 'false' }))
    const texts = labels.map(({ text }) => text)
    const fresh = labels.filter(({ text, isHeld }) => isHeld && !offered.value.includes(text))
    const kept = chosen.value.filter((text) => texts.includes(text))
    chosen.value = beginsEmpty ? kept : [...kept, ...fresh.map(({ text }) => text)]
    offered.value = texts
    return true
  }
  const { state, load } = usePageLoad(read, { needsLogin: true, isLive: true })
  const tellLimit = () => showToast(`最多只能选${most}个标签`)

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
      else if (tellsLimit) tellLimit()
    },
    /** A label that the listener has just added may be one too many: then they are told, and take one away. */
    fits() {
      if (chosen.value.length <= most) return true
      tellLimit()
      return false
    },
  })
}

export type LabelChooser = ReturnType<typeof useLabelChooser>

/** As the service takes them. */
export const toEntries = (texts: string[]) => texts.map((text) => ({ text }))
