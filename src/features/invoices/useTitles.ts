import { ref, watch } from 'vue'
import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { leavePage } from '@/common/use/leavePage'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { pages } from '@/platform/pages/stack'
import { handOver } from './handOver'
import { COMPANY, type Kind, kinds } from './title'

const Entry = shape({ id: 'id', name: 'text', status: 'flag', taxpayer: 'text', contact: 'text' })
type Entry = Shaped<typeof Entry>

const PAGE_LENGTH = 10

/** The titles that somebody keeps for their invoices, a list for each kind. An application picks one of them. */
export function useTitles() {
  const { isPicking } = handOver
  const kind = ref<Kind>(handOver.kind ?? COMPANY)
  const lists = kinds.map((_, type) =>
    usePagedList({
      key: ({ id }: Entry) => id,
      async load(page) {
        const { list } = (await api.POSTINVOICEHEAD({ page, limit: PAGE_LENGTH, type }, { list: [Entry] }))?.data ?? {}
        return list && { list, hasMore: sentLength(list) >= PAGE_LENGTH }
      },
    }),
  )

  watch(kind, (now) => {
    handOver.kind = now
    lists[now].update()
  })
  usePageScope().listen('invoiceaddBack', () => lists[kind.value].update())

  const edit = (id: number) => pages.push('pages/module_my/invoicetrim', { id })
  // Once only: a second tap would close the application page, too.
  const [choose] = useOneAtATime(async (id: number) => {
    if (!isPicking) return edit(id)
    handOver.pick(kind.value, id)
    await leavePage()
  })

  return {
    kind,
    lists,
    edit,
    add: () => pages.push('pages/module_my/invoiceadd', { type: kind.value }),
    choose,
  }
}
