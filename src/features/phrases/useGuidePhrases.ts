import { api } from '@/common/api'
import { useWholeList } from '@/common/use/useWholeList'

/** What users can send a listener with one tap. */
export function useGuidePhrases() {
  const {
    items: phrases,
    remove,
    ...list
  } = useWholeList(() => api.POSTGUIDELANGUAGELIST({}, [{ id: 'id', content: 'text' }]))
  return { ...list, phrases, remove: (id: number) => remove({ id }, () => api.POSTGUIDELANGUAGEDEL({ id })) }
}
