import { reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { onShow } from '@/platform/pages/page'
import { handOver } from './handOver'
import { COMPANY } from './title'

export const Invoice = shape({ name: 'text', price: 'value', update_time: 'text' })
export type Invoice = Shaped<typeof Invoice>

const PAGE_LENGTH = 10

/** The service calls a tab by its place. */
const tabs = [
  { name: '已开具发票', mark: '已出票' },
  { name: '申请中发票', mark: '申请中' },
] as const

/** What has been issued, and what has been applied for. */
export function useInvoices() {
  const tab = ref(0)
  const panes = tabs.map(({ name, mark }, status) => {
    const pane = reactive({ name, mark, count: undefined as number | undefined, list: usePagedList({ load }) })
    async function load(page: number) {
      const fields = { page, limit: PAGE_LENGTH, status }
      const { list, count = 0 } = (await api.POSTINVOICELIST(fields, { list: [Invoice], count: 'count' }))?.data ?? {}
      if (!list) return
      pane.count = count
      return { list, count, hasMore: sentLength(list) >= PAGE_LENGTH }
    }
    return pane
  })
  watch(tab, (place) => panes[place].list.update())
  usePageScope().listen('invoicecreateBack', () => {
    for (const { list } of panes) if (list.state !== 'idle') list.update()
  })

  handOver.kind = COMPANY
  onShow(() => {
    handOver.isPicking = false
  })

  return { tab, panes }
}
