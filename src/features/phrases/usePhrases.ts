import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useWholeList } from '@/common/use/useWholeList'

const Phrase = shape({ id: 'id', content: 'text' })
export type Phrase = Shaped<typeof Phrase>

/** What the person keeps to send it with one tap, the favourite first. */
export function usePhrases() {
  const { items: phrases, change, remove, ...list } = useWholeList(() => api.POSTFASTREPLIST({}, [Phrase]))

  return {
    ...list,
    phrases,
    pin: (phrase: Phrase) =>
      change(
        () => api.POSTCHATSTICK({ id: phrase.id }),
        () => [phrase, ...phrases.value.filter(({ id }) => id !== phrase.id)],
      ),
    remove: (phrase: Phrase) => remove(phrase, () => api.POSTFASTREPDEL({ id: phrase.id, content: phrase.content })),
  }
}
