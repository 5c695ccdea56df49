import { computed, reactive, ref } from 'vue'
import type { Answer } from '@/common/api/reply'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { usePageLoad } from '@/common/use/usePageLoad'
import type { Outcome } from '@/features/payment/executors'
import { forgetWayBack } from '@/features/payment/handOver'
import { useMethods } from '@/features/payment/methods'
import { PayStatus, type Told } from '@/features/payment/orderStatus'
import { isSamePrice, toFen } from '@/features/payment/price'
import { usePayment } from '@/features/payment/usePayment'
import { onBack, onUnload, usePage } from '@/platform/pages/page'

export const FeeOrder = shape({ order_id: 'text!', pay_status: 'number' })

interface Fee<Fields extends object> {
  /** What is paid for, the same after a reload. */
  name: string
  /** Yuan, as they stand on the sheet. */
  price(): number | string | undefined
  /** What the page tells, and whether there is something to pay. Truthy once it has come. */
  read(): Promise<unknown>
  createOrder(fields: Fields): Promise<Answer<Shaped<typeof FeeOrder>>>
  /** As `usePayment` asks. */
  readStatus(order_sn: string): Promise<Told>
  /** What was being paid for before the app began anew. */
  takeUp?(fields: Fields): void
  /** Runs when the fee is paid, before the page is read again. */
  onPaid?(outcome: Outcome): void
  /** Runs once the page shows the state after the payment. */
  goOn?(): unknown
}

const NOTHING_TO_PAY = 0

/** A page on which a listener pays one fee. After a payment it offers none until the service has told the new state. */
export function useFee<Fields extends object = object>(fee: Fee<Fields>) {
  const isOpen = ref(false)
  /** The page still shows the state from before the payment. */
  const isOutdated = ref(false)
  /** The order that was paid last. */
  let paid = ''

  const { state, load } = usePageLoad(
    async () => {
      const own = paid
      // The service may hear of a payment later than the person.
      const isHeard = !isOutdated.value || (await fee.readStatus(own)) === PayStatus.Paid
      const isThere = await fee.read()
      if (isThere && own === paid && isHeard) isOutdated.value = false
      return isThere
    },
    { needsLogin: true, isLive: true },
  )

  const { methods, method } = useMethods(() => ({ isShort: true }))
  const {
    stage,
    method: paidWith,
    pay,
    close,
  } = usePayment<Fields>({
    name: fee.name,
    isChecked: 'reports',
    isLedToCoins: true,
    readStatus: fee.readStatus,
    price: () => toFen(fee.price()),
    // A browser may have to leave for WeChat.
    wayBack: { pay_back: usePage().path.replace(/^pages\//, '') },
    takeUp(fields, chosen) {
      fee.takeUp?.(fields)
      method.value = chosen
    },
    async placeOrder(fields) {
      const seen = fee.price()
      if (!(await fee.read())) return void tellFailure(null)
      const now = fee.price()
      if (seen !== now && !isSamePrice(seen, now)) return
      const reply = await fee.createOrder(fields)
      if (!hasSucceeded(reply)) return
      const { order_id, pay_status } = reply.data
      const isFree = pay_status === NOTHING_TO_PAY
      // Where no fee is named, there may be none: the order tells. Nobody pays a price that they have not read.
      if (!isFree && !isSamePrice(seen, now)) return
      return { order_sn: order_id, payTWtype: 2, isFree }
    },
    async onPaid(outcome, { isFree, order_sn }) {
      paid = order_sn
      isOutdated.value = true
      isOpen.value = false
      close()
      forgetWayBack()
      // `free` means that the fee had been paid already: the listener gets what they wanted.
      fee.onPaid?.(isFree ? 'paid' : outcome)
      await load()
      if (!isOutdated.value) await fee.goOn?.()
    },
  })

  onUnload(forgetWayBack)

  const isBusy = computed(() => stage.value !== 'ready')

  const isShown = computed({
    get: () => isOpen.value && (stage.value === 'ready' || stage.value === 'paying'),
    // While the listener pays, the sheet cannot be closed.
    set: (isWanted) => {
      if (!isBusy.value) isOpen.value = isWanted
    },
  })
  onBack(() => {
    if (!isShown.value) return false
    isShown.value = false
    return true
  })

  return reactive({
    ...{ state, load, isOutdated, isShown, isBusy },
    ...{ methods, method, stage, paidWith, close },
    pay: (fields: Fields) => pay(method.value, fields),
  })
}
