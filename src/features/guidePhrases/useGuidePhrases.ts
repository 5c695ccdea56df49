import { api } from '@/common/api'
import { useWholeList } from '@/common/use/useWholeList'

/** What users can send a listener with one tap. */
export function useGuidePhrases() {
  const {
    items: phrases,
    change,
    ...list
  } = useWholeList(() => api.POSTGUIDELANGUAGELIST({}, [{ id: 'id', content: 'text' }]))
  const remove = (id: number) =>
    change(
      () => api.POSTGUIDELANGUAGEDEL({ id }),
      () => phrases.value.filter((phrase) => phrase.id !== id),
    )
  return { phrases, ...list, remove }
}
