import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useWholeList } from '@/common/use/useWholeList'

const Phrase = shape({ id: 'id', content: 'text' })
export type Phrase = Shaped<typeof Phrase>

/** What the person keeps to send it with one tap, the favourite first. */
export function usePhrases() {
  const { items: phrases, state, load, change } = useWholeList(() => api.POSTFASTREPLIST({}, [Phrase]))
  const without = ({ id }: Phrase) => phrases.value.filter((phrase) => phrase.id !== id)

  return {
    phrases,
    state,
    load,
    pin: (phrase: Phrase) =>
      change(
        () => api.POSTCHATSTICK({ id: phrase.id }),
        () => [phrase, ...without(phrase)],
      ),
    remove: (phrase: Phrase) =>
      change(
        () => api.POSTFASTREPDEL({ id: phrase.id, content: phrase.content }),
        () => without(phrase),
      ),
  }
}
