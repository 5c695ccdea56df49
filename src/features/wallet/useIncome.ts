import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { toFen } from '@/features/payment/price'
import { type IncomeFilter, useIncomeFilter } from './useIncomeFilter'
import { useMoneyList } from './useMoneyList'

const Earning = shape({
  name: 'text',
  much: 'text',
  end: 'text',
  time: 'text',
  user_headimg: 'text',
  is_settle: 'number',
  product_name: 'text',
  /** Empty when the service does not tell it. */
  bill_money: 'text',
})
type Earning = Shaped<typeof Earning> & {
  /** What it adds to the total of the list, in fen. */
  adds?: number
}
const Withdrawal = shape({ amount: 'text', iccid: 'text', create_time: 'text', status_text: 'text' })
type Withdrawal = Shaped<typeof Withdrawal>

/** Such money waits for its settlement. */
export const WAITING = 2

/** What a listener has earned and what they have withdrawn. */
export function useIncome() {
  const place = ref(0)
  const filter = useIncomeFilter(begin)
  const earnings = useEarnings(() => filter.chosen)
  const withdrawals = useWithdrawals(() => filter.chosen)

  function begin() {
    return (place.value ? withdrawals : earnings).begin()
  }
  watch(place, () => {
    filter.close()
    begin()
  })

  const period = computed(() => {
    const { start_time, end_time } = earnings.filter
    return filter.hasDates && start_time && end_time ? `${start_time}到${end_time}` : earnings.date
  })

  return reactive({ place, filter, earnings, withdrawals, period })
}

function useEarnings(filter: () => IncomeFilter) {
  const none = { filter: {} as Partial<IncomeFilter>, date: '', income: '' as string | number | undefined, length: 0 }
  /** The period and total above the list, as its first page told them. */
  const head = shallowRef(none)
  let newest: IncomeFilter | undefined

  const list = useMoneyList<Earning, IncomeFilter>({
    endsByCount: true,
    filter,
    async ask(place, chosen) {
      if (place.page === 1) newest = chosen
      const shape = { list: [Earning], count: 'number', income: 'value', date: 'text' } as const
      const reply = await api.POSTBILLV({ ...chosen, ...place, type: 2, cate: 0 }, shape)
      const { list, income, date = '' } = reply?.data ?? {}
      if (!list || newest !== chosen) return reply
      share(list, income)
      if (place.page === 1) head.value = { filter: chosen, date, income, length: list.length }
      return reply
    },
  })

  /** The total that the service has sent, or the sum of all pages that the listener has scrolled to. */
  const total = computed(() => {
    const { income, length } = head.value
    if (list.items.length <= length) return toFen(income) ? income : '0.00'
    return (list.items.reduce((sum, { adds = 0 }) => sum + adds, 0) / 100).toFixed(2)
  })

  return reactive({
    list,
    total: computed(() => (head.value === none ? '' : total.value)),
    date: computed(() => head.value.date),
    filter: computed(() => head.value.filter),
    begin() {
      head.value = none
      list.clear()
      return list.refresh()
    },
  })
}

/** Gives each record its part of the page's sum: one that comes again on a later page must not count twice. */
function share(list: Earning[], income?: string | number) {
  for (const earning of list) earning.adds = toFen(earning.much)
  const last = list.at(-1)
  if (last) last.adds = toFen(income) - list.slice(0, -1).reduce((sum, { adds = 0 }) => sum + adds, 0)
}

function useWithdrawals(filter: () => IncomeFilter) {
  const total = ref<string | number>()
  let newest: IncomeFilter | undefined
  const list = useMoneyList<Withdrawal, IncomeFilter>({
    endsByCount: true,
    filter,
    async ask(place, chosen) {
      if (place.page === 1) newest = chosen
      const shape = { list: [Withdrawal], count: 'number', amount: 'value' } as const
      const reply = await api.POSTBILLWITHDRAWLIST({ ...chosen, ...place, type: 2, cate: 0 }, shape)
      if (reply?.data && newest === chosen) total.value = reply.data.amount
      return reply
    },
  })
  return reactive({
    list,
    total,
    begin() {
      total.value = undefined
      list.clear()
      return list.refresh()
    },
  })
}
