import { shallowRef } from 'vue'
import { usePageLoad } from '@/common/use/usePageLoad'
import { pages } from '@/platform/pages/stack'
import { type Ordering, readOrdering } from './request'

/** For pages on which somebody thinks of cancelling. Without the part that such a page needs it leads home. */
export function useSignedRequest<Part extends keyof Ordering>(
  part: Part,
  readMore = async (): Promise<unknown> => true,
) {
  const needed = shallowRef<Ordering[Part]>()

  const page = usePageLoad(
    async () => {
      const [now, isMoreThere] = await Promise.all([readOrdering(), readMore()])
      if (now && !now[part]) pages.switchTab('pages/home/home')
      needed.value = now?.[part]
      return needed.value && isMoreThere
    },
    { needsLogin: true },
  )
  return { ...page, needed }
}
