import { computed, reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { handOver } from './handOver'
import { useTotal } from './useTotal'

export const InvoiceOrder = shape({ order_id: 'text!', title: 'text', money: 'value', create_time: 'text' })
export type InvoiceOrder = Shaped<typeof InvoiceOrder>

const PAGE_LENGTH = 10

/** The orders for which an invoice can be had; those that are ticked go onto the next one. */
export function useInvoiceOrders() {
  const total = useTotal()
  const ticked = ref(new Set<string>())
  const orders = usePagedList({
    key: ({ order_id }: InvoiceOrder) => order_id,
    async load(page) {
      const reply = await api.POSTINVOICEORDERLIST({ page, limit: PAGE_LENGTH }, { list: [InvoiceOrder] })
      const { list } = reply?.data ?? {}
      return list && { list, hasMore: sentLength(list) >= PAGE_LENGTH }
    },
  })
  const chosen = computed(() => orders.items.map(({ order_id }) => order_id).filter((id) => ticked.value.has(id)))
  const hasAll = computed(() => chosen.value.length > 0 && chosen.value.length === orders.items.length)
  watch(
    () => chosen.value.join(),
    () => total.read(chosen.value),
  )

  usePageScope().listen('invoicecreateBack', () => {
    ticked.value.clear()
    orders.refresh()
  })

  return reactive({
    orders,
    total,
    chosen,
    hasAll,

    toggle(id: string) {
      if (!ticked.value.delete(id)) ticked.value.add(id)
    },
    toggleAll() {
      ticked.value = new Set(hasAll.value ? [] : orders.items.map(({ order_id }) => order_id))
    },
    next() {
      if (!chosen.value.length) return showToast('请选择开具发票的订单')
      handOver.begin(chosen.value)
      return pages.push('pages/module_my/invoicecreate')
    },
  })
}
