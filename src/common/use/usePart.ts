import { computed, ref, shallowRef } from 'vue'
import { newestQuestion } from './newest'

/** One part of a page, which comes with a reply of its own. A read that brings nothing leaves it as it is. */
export function usePart<Content>(read: () => Promise<Content | undefined>) {
  const content = shallowRef<Content>()
  /** The last read has brought nothing. */
  const hasFailed = ref(false)

  const [load] = newestQuestion(async (isNewest) => {
    hasFailed.value = false
    const fresh = await read().catch(console.warn)
    if (!isNewest()) return
    hasFailed.value = fresh === undefined
    if (fresh !== undefined) content.value = fresh
  })

  /** The read has failed, and no earlier one has left anything to show. */
  const isMissing = computed(() => hasFailed.value && content.value === undefined)
  return { content, hasFailed, isMissing, load }
}
