import { shallowRef } from 'vue'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { type Ordering, readOrdering } from './request'

/** For the pages on which a person cancels their request. Without `part` the request has ended: they lead home. */
export function useSignedRequest<Part extends keyof Ordering>(
  part: Part,
  readMore = async (): Promise<unknown> => true,
) {
  const page = usePage()
  const needed = shallowRef<Ordering[Part]>()

  const loading = usePageLoad(
    async () => {
      const [now, isMoreThere] = await Promise.all([readOrdering(), readMore()])
      if (now && !now[part]) page.switchTab('pages/home/home')
      needed.value = now?.[part]
      return needed.value && isMoreThere
    },
    { needsLogin: true },
  )
  return { ...loading, needed }
}
