import type { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePage } from '@/platform/pages/page'
import { ListedPerson } from './person'

const PAGE_LENGTH = 15

/** The people around somebody: the person's own without an `id`. `noOne` is how the request names that. */
export function usePeople(ask: typeof api.POSTFANS, noOne?: number) {
  const { id } = usePage().query
  const uid = id ? (noOne === undefined ? id : Number.parseInt(id, 10) || 0) : noOne

  return usePagedList({
    key: (person: ListedPerson) => person.id,
    async load(page) {
      const fields = { page, limit: PAGE_LENGTH, ...(uid !== undefined && { uid }) }
      const reply = await ask(fields, { list: [ListedPerson] })
      const list = reply?.data?.list
      // A page may bring people who are listed already: only a short one is the last.
      return list && { list, hasMore: sentLength(list) >= PAGE_LENGTH }
    },
  })
}
