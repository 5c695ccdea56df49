import type { Answer } from '@/common/api/reply'
import type { AppEvents } from '@/common/events'
import { anew } from '@/common/use/anew'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { openPayments } from '@/features/payment/openPayments'
import { onShow } from '@/platform/pages/page'
import { readCard } from './entry'
import { isPaid, type OrderCard, OrderStatus, type ServiceOrder, toCards } from './order'

type Change = AppEvents['orderChanged']

interface Source<Filter> {
  filter(): Filter
  load(
    page: { page: number; limit: number },
    filter: Filter,
  ): Promise<Answer<{ list?: Parameters<typeof toCards>[0]; count: number }>>
  /** What a completed order is called here. */
  completedText: string
  /** The chosen tab; without one nothing that happens takes an order out of the list. */
  tab?(): number | ''
}

const LIMIT = 20
/** The tab that people see a completed order leave. */
const IN_SERVICE = 2

/** A list of orders. Whatever is done about one of them, here or on another page, changes its card alone. */
export function useOrderList<Filter extends object>(source: Source<Filter>) {
  const scope = usePageScope()
  /** Counts the changes made here: an answer that was asked for before the last one is dropped. */
  let changes = 0
  const list = usePagedList<OrderCard, Filter>({ key: ({ order_id }) => order_id, filter: source.filter, load })

  async function load(page: number, filter: Filter) {
    const reply = await source.load({ page, limit: LIMIT }, filter)
    const { list, count = 0 } = reply?.data ?? {}
    if (!list) return
    const cards = toCards(list)
    for (const { order_id, service } of cards)
      if (service && isPaid(service)) openPayments.remove({ order_sn: order_id })
    return { list: cards, hasMore: page * LIMIT < count }
  }

  /** Reads what the other one has done meanwhile. Cards change in place: none appears or vanishes under a finger. */
  const catchUp = anew(async () => {
    if (!$user.token || (list.state !== 'ready' && list.state !== 'end')) return
    const before = changes
    const now = new Map<string, OrderCard>()
    for (let page = 1, hasMore = true; hasMore && now.size < list.items.length; page++) {
      const answer = await load(page, source.filter())
      if (!answer) return
      for (const card of answer.list) now.set(card.order_id, card)
      hasMore = answer.hasMore
    }
    for (const { order_id } of [...list.items]) {
      const hasLeftTab = !now.has(order_id) && source.tab?.()
      const card = hasLeftTab ? await readCard(order_id) : now.get(order_id)
      if (before !== changes) return
      const shown = find(order_id)?.service
      if (shown && card?.service) Object.assign(shown, card.service)
      if (hasLeftTab) list.keep(order_id)
    }
  })
  onShow(catchUp)
  scope.listen('sockMessageCount', catchUp)

  scope.listen('orderChanged', ({ order_id, change, news }) => {
    changes++
    if (change === 'refused') return void catchUp()
    const tab = source.tab?.()
    if (change === 'deleted' || (change === 'completed' && tab === IN_SERVICE)) return list.remove(order_id)
    const { service, other } = find(order_id) ?? {}
    if (service) Object.assign(service, news, follow(service, change, source.completedText))
    else if (other && change === 'closed') other.status_text = CLOSED
    else return
    if (tab) list.keep(order_id)
  })
  scope.listen('initOrderPay', (order_id) => {
    changes++
    const order = find(order_id)?.service
    // Takes the payment button away first: if the list cannot be read now, the order must not be paid once more.
    if (order) Object.assign(order, withoutPayment(order))
    if (list.state !== 'idle') list.update()
  })
  const find = (order_id: string) => list.items.find((card) => card.order_id === order_id)

  return list
}

const CLOSED = '交易关闭'

const withoutPayment = ({ button }: ServiceOrder) => ({
  pay_end_time_ms: 0,
  button: { ...button, cancel: false, payment: false },
})

/** How a card reads after what was done. */
function follow(order: ServiceOrder, change: Change['change'], completedText: string): Partial<ServiceOrder> {
  const button = (flags: ServiceOrder['button']) => ({ ...order.button, ...flags })
  switch (change) {
    case 'closed':
      return {
        status_code: OrderStatus.Closed,
        status_text: CLOSED,
        ...withoutPayment(order),
      }
    case 'completionAsked':
      return { button: button({ applyComplete: false }) }
    case 'completed':
      return {
        status_code: OrderStatus.Completed,
        status_text: completedText,
        validity_day_text: '',
        bottom_left_tip: '',
        button: button({ complete: false, applyRefund: false, delete: true, evaluate: !order.is_evaluate }),
      }
    case 'evaluated':
      return {
        is_evaluate: true,
        button: button({ evaluate: false }),
        ...(order.status_code !== OrderStatus.Completed && {
          status_code: OrderStatus.Evaluated,
          status_text: '已评价',
        }),
      }
    case 'refundAsked':
      // Without the button to complete it: that would pay the listener, and the person wants their money back.
      return { button: button({ applyRefund: false, refundDetails: true, complete: false }) }
    case 'restored':
      return { button: button({ reopen_order: false }) }
    default:
      return {}
  }
}
