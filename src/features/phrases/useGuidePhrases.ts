import { api } from '@/common/api'
import { useApplyOnce } from '@/common/use/useApplyOnce'
import { useWholeList } from '@/common/use/useWholeList'

const readGuidePhrases = () => api.POSTGUIDELANGUAGELIST({}, [{ id: 'id', content: 'kept' }])

/** Adds one, also when its answer is lost: it must not stand there twice. */
export const useNewGuidePhrase = () =>
  useApplyOnce({
    name: 'guidePhrase',
    count: async () => (await readGuidePhrases())?.data?.length,
    send: (fields: { content: string }) => api.POSTGUIDELANGUAGEADD(fields),
  })

/** What users can send a listener with one tap. */
export function useGuidePhrases() {
  const { items: phrases, remove, ...list } = useWholeList(readGuidePhrases)
  return { ...list, phrases, remove: (id: number) => remove({ id }, () => api.POSTGUIDELANGUAGEDEL({ id })) }
}
