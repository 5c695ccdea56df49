import { api } from '@/common/api'
import { type Shaped, sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { onShow } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { Exam, openPayment } from './exam'

const PAGE_LENGTH = 15
const UNPAID = 1
/** Any other number: answers are missing. */
const COMPLETE = 1

const ExamOrder = shape({ order_sn: 'text!', is_complete: 'number', pay_status: 'number', question: Exam })
type ExamOrder = Shaped<typeof ExamOrder>

/** The tests that somebody has begun, by where they stand. */
export function useMyExams() {
  const tabs = [
    { title: '未测试', list: useExamOrders(1) },
    { title: '已测试', list: useExamOrders(2) },
    { title: '待支付', list: useExamOrders(3) },
  ]
  // On the page above the person may have paid for a test, or answered it.
  onShow(() => {
    for (const { list } of tabs) if (list.state === 'ready' || list.state === 'end') list.update()
  })
  return tabs
}

const useExamOrders = (tab: number) =>
  usePagedList({
    key: ({ order_sn }: ExamOrder) => order_sn,
    async load(page) {
      const fields = { limit: PAGE_LENGTH, page, tab }
      const reply = await api.POSTEXAMORDERLIST(fields, { list: [ExamOrder], count: 'count' })
      const { list, count = 0 } = reply?.data ?? {}
      return list && { list, hasMore: (page - 1) * PAGE_LENGTH + sentLength(list) < count }
    },
  })

/** Opens what comes next for this order: its payment, its questions or its report. */
export function goOnWith({ order_sn, is_complete, pay_status, question }: ExamOrder) {
  if (question && pay_status === UNPAID) return openPayment(order_sn, question)
  if (is_complete === COMPLETE) return pages.push('pages/module_home/exam/results', { order_sn })
  return pages.push('pages/module_home/exam/begin', { order_sn, id: question?.id })
}
