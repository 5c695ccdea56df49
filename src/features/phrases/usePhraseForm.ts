import { reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { leavePage } from '@/common/use/leavePage'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { showToast } from '@/platform/messages'
import { onBack, usePage } from '@/platform/pages/page'
import { useNewPhrase } from './usePhrases'

export const LONGEST_PHRASE = 200

/** Writes a common phrase, or another one in its place. */
export function usePhraseForm() {
  const { id, content = '' } = usePage<'pages/module_utterance/replyadd'>().query
  const leaveLater = useLeaveLater()
  const add = useNewPhrase()
  const isAskedToStay = ref(false)

  const written = reactive({ content })
  const form = useForm({
    fields: written,
    draft: `phrase_${id ?? 'new'}`,
    // As it was typed, with its blanks.
    send: () => (id ? api.POSTFASTREPEDIT({ id, ...written }) : add({ ...written })),
    async onTaken() {
      showToast('保存成功', { duration: 2000 })
      await leaveLater(leavePage, 2000)
    },
  })

  watch(
    () => written.content.length,
    (length) => {
      if (length >= LONGEST_PHRASE) showToast(`超出最大字数${LONGEST_PHRASE}限制`)
    },
  )

  onBack(() => {
    // A second back leaves the page; the words are there again next time.
    if (form.isBusy || written.content === content || isAskedToStay.value) return false
    isAskedToStay.value = true
    return true
  })

  function leave() {
    form.giveUp()
    return leavePage()
  }

  return { form, isAskedToStay, leave }
}
