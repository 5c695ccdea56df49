import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { useForm } from '@/common/use/useForm'
import { toPlainText } from '@/platform/view/richText'
import { type Phrase, usePhrases } from './usePhrases'

/** The same phrases as in the chat, changed in a box above their list. The box keeps the words it last held. */
export function useQuickReplies() {
  const { phrases, state, load, remove } = usePhrases()
  const isOpen = ref(false)
  const changed = ref<number>()

  const form = useForm({
    fields: { content: '' },
    draft: 'quickReply',
    send: (fields) =>
      changed.value ? api.POSTFASTREPEDIT({ id: changed.value, ...fields }) : api.POSTFASTREPADD(fields),
    onTaken() {
      isOpen.value = false
      load()
    },
  })

  return reactive({
    phrases,
    state,
    load,
    remove,
    form,
    isOpen,
    changed,
    add() {
      changed.value = undefined
      isOpen.value = true
    },
    edit({ id, content }: Phrase) {
      changed.value = id
      form.fields.content = toPlainText(content)
      isOpen.value = true
    },
  })
}
