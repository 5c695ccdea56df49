import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useWholeList } from '@/common/use/useWholeList'

const Phrase = shape({ id: 'id', content: 'kept' })
export type Phrase = Shaped<typeof Phrase>

const readPhrases = () => api.POSTFASTREPLIST({}, [Phrase])

/** Keeps a new one, also when its answer is lost: it must not stand there twice. */
export const useNewPhrase = () =>
  useApplyOnce({
    name: 'phrase',
    count: async () => (await readPhrases())?.data?.length,
    send: (fields: { content: string }) => api.POSTFASTREPADD(fields),
  }).apply

/** What the person keeps to send it with one tap, the favourite first. */
export function usePhrases() {
  const { items: phrases, change, remove, ...list } = useWholeList(readPhrases)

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
