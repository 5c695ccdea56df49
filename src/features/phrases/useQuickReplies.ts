import { computed, reactive, watch } from 'vue'
import { api } from '@/common/api'
import { closeAtBack } from '@/common/use/closeAtBack'
import { useForm } from '@/common/use/useForm'
import { showToast } from '@/platform/messages'
import { STILL_SENDING } from '@/platform/pages/state'
import { toPlainText } from '@/platform/view/richText'
import { type Phrase, useNewPhrase, usePhrases } from './usePhrases'

/** The same phrases as in the chat, changed in a box above their list. The box keeps the words it last held. */
export function useQuickReplies() {
  const { load, ...list } = usePhrases()
  const add = useNewPhrase()

  const form = useForm({
    // If the app was closed while somebody was writing, the box is open again, for the same phrase.
    fields: { content: '', changed: 0, isOpen: false },
    draft: 'quickReply',
    send: ({ content, changed }) => (changed ? api.POSTFASTREPEDIT({ id: changed, content }) : add({ content })),
    onTaken() {
      form.fields.isOpen = false
      load()
    },
  })

  // Another page has just sent it: the list here is older.
  watch(
    () => form.state === 'sending',
    (isNow) => isNow || load(),
  )

  function open(phrase: { content?: string; changed: number }) {
    if (form.state === 'sending') return showToast(STILL_SENDING)
    Object.assign(form.fields, phrase, { isOpen: true })
  }

  const isOpen = computed({
    get: () => form.state === 'ready' && form.fields.isOpen,
    set: (isNow) => {
      form.fields.isOpen = isNow
    },
  })
  closeAtBack(isOpen, false)

  return reactive({
    ...list,
    load,
    form,
    isOpen,
    add: () => open({ changed: 0 }),
    edit: ({ id, content }: Phrase) => open({ content: toPlainText(content), changed: id }),
  })
}
