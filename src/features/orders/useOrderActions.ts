import { reactive, ref, shallowRef } from 'vue'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { showModal, showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { readSummary, type Summary } from './details'
import { OrderStatus, partnerIn, type ServiceOrder } from './order'
import { askCompletion, closeOrder, completeOrder, deleteOrder, enterChat } from './orderActions'

/** In what one list differs from the other. */
interface Manner {
  /** Closes an order without asking. */
  closesAtOnce?: boolean
  completionText: string
  /** The person's own id, for the list whose service wants to know who deletes. */
  ownId?: () => { uid?: number }
}

export type OrderActions = ReturnType<typeof useOrderActions>

const TITLE = '温馨提示'

/** What the buttons of order cards do. Each question and each sheet keeps the order that it was opened for. */
export function useOrderActions({ closesAtOnce, completionText, ownId = () => ({}) }: Manner) {
  const closing = shallowRef<ServiceOrder>()
  const isClosingAsked = ref(false)
  const paying = shallowRef<ServiceOrder>()
  const isPaySheetOpen = ref(false)
  const restoring = shallowRef<Summary>()
  const isRestoreAsked = ref(false)

  async function close(order: ServiceOrder) {
    if (closesAtOnce) {
      if (await closeOrder(order.order_id)) showToast('取消成功！', { icon: 'success', mask: true })
    } else {
      closing.value = order
      isClosingAsked.value = true
    }
  }
  const [confirmClosing, isClosing] = useOneAtATime(async () => {
    if (closing.value) await closeOrder(closing.value.order_id, { is_user_cancel: 1 })
  })
  // The order's time to pay may run out while the person is asked whether to close it.
  usePageScope().listen('orderChanged', ({ order_id }) => {
    if (order_id === closing.value?.order_id) isClosingAsked.value = false
  })

  function pay(order: ServiceOrder) {
    paying.value = order
    isPaySheetOpen.value = true
  }

  async function apply(order: ServiceOrder) {
    const content = '完成订单需要经过倾诉者同意,订单倾诉者确认完成后收益会结算给您'
    if (await showModal({ title: TITLE, content })) await askCompletion(order)
  }

  async function complete(order: ServiceOrder) {
    if (await showModal({ title: TITLE, content: completionText })) await completeOrder(order)
  }

  async function remove({ order_id, status_code }: { order_id: string; status_code?: number }) {
    if (status_code === OrderStatus.InService) return showToast('正在服务中，不可删除', { mask: true })
    const content = '删除后无法恢复该订单,是否确认删除？'
    if (await showModal({ title: TITLE, content })) await deleteOrder(order_id, ownId())
  }

  function askRefund(order: ServiceOrder) {
    if (order.status_code === OrderStatus.Refunding) return showToast('正在退款中，不可删除', { mask: true })
    return pages.push('pages/module_my/order_refund', { ...partiesOf(order), money: order.money ?? '' })
  }

  const contact = (order: ServiceOrder) => enterChat(partnerIn(order, $user.userinfo), order.mark_id)
  const openRefund = (order: ServiceOrder) => pages.push('pages/module_my/order_refund_detail', partiesOf(order))
  const evaluate = (order: ServiceOrder) => pages.push('pages/module_my/order_evaluate', partiesOf(order))
  // Once at a time: another answer would put a different order into the question.
  const [restore] = useOneAtATime(async ({ order_id }: ServiceOrder) => {
    const summary = await readSummary({ order_id })
    if (!summary) return
    restoring.value = summary
    isRestoreAsked.value = true
  })

  // The session has ended: the next person must not see whose order was in the question.
  onShow(() => {
    if ($user.token) return
    for (const isOpen of [isClosingAsked, isPaySheetOpen, isRestoreAsked]) isOpen.value = false
  })

  /** While it can be paid, and afterwards, in the order of the buttons. */
  const waiting = [
    ['cancel', '取消', close],
    ['payment', '立即支付', pay],
    ['contact_him', '联系Ta', contact],
  ] as const
  const settled = [
    ['delete', '删除记录', remove],
    ['applyRefund', '申请退款', askRefund],
    ['refundDetails', '退款详细', openRefund],
    ['complete', '确认完成', complete],
    ['applyComplete', '申请完成', apply],
    ['evaluate', '评价', evaluate],
    ['reopen_order', '恢复订单', restore],
  ] as const

  /** Orders about which something is under way. */
  const busy = reactive(new Set<string>())
  async function run<Order extends { order_id: string }>(act: (order: Order) => unknown, order: Order) {
    if (busy.has(order.order_id)) return
    busy.add(order.order_id)
    try {
      await act(order)
    } finally {
      busy.delete(order.order_id)
    }
  }

  return reactive({
    ...{
      closing,
      isClosingAsked,
      isClosing,
      confirmClosing,
      paying,
      isPaySheetOpen,
      restoring,
      isRestoreAsked,
      busy,
    },

    offers: (order: ServiceOrder, isUnpaid: boolean) =>
      (isUnpaid ? waiting : settled)
        .filter(([flag]) => order.button[flag])
        .map(([flag, text, act]) => ({ flag, text, act: () => run(act, order) })),

    removeOther: (order_id: string) => run(remove, { order_id }),
  })
}

const partiesOf = ({ user_id, from_id, order_id }: ServiceOrder) => ({ uid: user_id, fid: from_id, order_id })
