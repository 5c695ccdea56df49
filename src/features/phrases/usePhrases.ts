import { ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageLoad } from '@/common/use/usePageLoad'

const Phrase = shape({ id: 'id', content: 'text' })
export type Phrase = Shaped<typeof Phrase>

/** What the person keeps to send it with one tap, the favourite first. Read at every show of the page. */
export function usePhrases() {
  const phrases = ref<Phrase[]>([])

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTFASTREPLIST({}, [Phrase])
      if (reply?.data) phrases.value = reply.data
      return reply?.data
    },
    { needsLogin: true, isLive: true },
  )

  const without = ({ id }: Phrase) => phrases.value.filter((phrase) => phrase.id !== id)

  const [pin] = useOneAtATime(async (phrase: Phrase) => {
    if (hasSucceeded(await api.POSTCHATSTICK({ id: phrase.id }))) phrases.value = [phrase, ...without(phrase)]
  })

  const [remove] = useOneAtATime(async (phrase: Phrase) => {
    if (hasSucceeded(await api.POSTFASTREPDEL({ id: phrase.id }))) phrases.value = without(phrase)
  })

  return { phrases, state, load, pin, remove }
}
