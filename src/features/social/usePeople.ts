import type { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePage } from '@/platform/pages/page'
import { ListedPerson } from './person'

interface Options {
  /** The id that the request sends for the person themselves. */
  noOne?: number
  /** How many people a page brings. */
  length?: number
}

/** The people around somebody: the person's own without an `id`. */
export function usePeople(ask: typeof api.POSTFANS, { noOne, length = 15 }: Options = {}) {
  const { id } = usePage<'pages/module_my/customer'>().query
  const uid = id ? (noOne === undefined ? id : Number.parseInt(id, 10) || 0) : noOne

  return usePagedList({
    key: (person: ListedPerson) => person.id,
    async load(page) {
      const fields = { page, limit: length, ...(uid !== undefined && { uid }) }
      const reply = await ask(fields, { list: [ListedPerson], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      // A page may bring people who are listed already, or lack some of the visitors that the service counts.
      return list && { list, hasMore: sentLength(list) >= length || page * length < count }
    },
  })
}
