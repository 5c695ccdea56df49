import { computed, onScopeDispose, type Ref, reactive, ref, watch } from 'vue'
import { $store } from '@/common/store'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { Layer, openChat } from '@/features/chat/openChat'
import { checkOrderV } from '@/features/payment/checkOrder'
import { chatPath } from '@/features/payment/goOn'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { readOrderStatus } from '@/features/payment/orderStatus'
import { usePayment } from '@/features/payment/usePayment'
import { events } from '@/platform/events'
import { pageAddress } from '@/platform/pages/address'
import { onBack, onShow, usePage } from '@/platform/pages/page'
import { beingPaid } from './beingPaid'

/** An order that waits for its payment. */
export interface Payable {
  order_id: string
  from_id?: number
  mark_id?: number | string
  service_id?: number | string
  end_type?: number
  order_category?: number
  /** What is to be paid, as its card says it. */
  pay_price_text?: string
}

const CALL_TYPES = [1, 3, 5]

/** Pays an order that exists already. The sheet lies over the page that shows the order. */
export function usePaySheet(order: () => Payable, isOpen: Ref<boolean>, isReplaced = false) {
  const { order_id } = order()
  const { methods, method } = useMethods()
  /** The person has closed the sheet without paying: they are told that the order is unpaid. */
  const isGivenUp = ref(false)

  const {
    stage,
    method: paidWith,
    pay,
    close,
  } = usePayment({
    name: `order ${order_id}`,
    isChecked: true,
    readStatus: readOrderStatus,
    wayBack: { pay_back: 'chat' },
    takeUp: (_, chosen) => {
      method.value = chosen
    },
    async placeOrder() {
      const { service_id = '', from_id = '', mark_id = '', end_type, order_category } = order()
      // The order is there already: where it names no service, its payment alone is decided about.
      if (Number(service_id) && !(await checkOrderV({ service_id }))) return
      const payTWtype = order_category === 1 || CALL_TYPES.includes(end_type ?? 0) ? 1 : 2
      const chat = chatPath({ fid: from_id, mark_id, payTWtype })
      const returnTo = pageAddress('pages/module_my/order_details', { param: chat, type: 1, order_id })
      return { order_sn: order_id, payTWtype, service_id, chat, returnTo, isOverPage: true }
    },
    onPaid() {
      isOpen.value = false
      events.emit('initOrderPay', order_id)
    },
  })

  // A payment on a page above has been told there. One that was made here is told here, after a call if one is on.
  const page = usePage()
  let isPaidHere = false
  watch(
    stage,
    (now, before) => {
      isPaidHere = now === 'paid' && (before === 'paying' || before === 'checking')
    },
    { flush: 'sync' },
  )
  usePageScope().listen('initOrderPay', (paid) => {
    if (paid === order_id && !page.isTop() && !isPaidHere) close()
  })

  /** While held, the order is not closed when its time to pay is over; once paid, it stays held. */
  let isHeld = false
  let isPaid = false
  watch(
    [isOpen, stage],
    () => {
      isPaid ||= stage.value === 'paid'
      // The sheet closes, and `PaymentResult` tells the failure.
      if (stage.value === 'failed' || stage.value === 'unfinished') isOpen.value = false
      if (isPaid || isOpen.value || stage.value !== 'ready') hold()
      else release()
    },
    { immediate: true, flush: 'sync' },
  )
  function hold() {
    isHeld = true
    beingPaid.add(order_id)
  }
  function release() {
    if (isHeld && !isPaid) beingPaid.release(order_id)
    isHeld = false
  }
  onScopeDispose(() => {
    forgetWayBack()
    release()
  })

  onBack(() => {
    // Nobody has to wait for the service's answer: the order is asked about again at the next visit.
    if (stage.value === 'checking' || (stage.value === 'ready' && !isOpen.value && !isGivenUp.value)) return false
    if (stage.value !== 'paying') dismiss()
    return true
  })
  const readWallet = () => isOpen.value && $user.token && $store.getWallet()
  watch(isOpen, readWallet)
  // The person may be back from buying coins.
  onShow(readWallet)

  const [finish, isLeaving] = useOneAtATime(async () => {
    forgetWayBack()
    await openChat(order().from_id ?? '', { layer: Layer.Text, replaces: isReplaced })
    close()
  })

  function dismiss() {
    isOpen.value = false
    isGivenUp.value = false
    close()
  }

  return reactive({
    ...{ methods, method, paidWith, isLeaving, finish, dismiss },
    stage: computed(() => (isGivenUp.value ? 'unfinished' : stage.value)),
    submit: () => pay(method.value, {}),
    giveUp() {
      isOpen.value = false
      isGivenUp.value = true
    },
  })
}
