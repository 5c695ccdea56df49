import type { PayMethod } from '@/common/api/payment'
import { storage } from '@/platform/storage'
import type { Order } from './executors'
import { PayStatus, readOrderStatus } from './orderStatus'

export interface OpenPayment extends Order {
  /** What the order was made for: the same again is the same order. */
  request: string
  method: PayMethod
  isTold: boolean
}

const DAY_MS = 86_400_000

/**
 * Payments of which nobody has seen that they are paid, by what they are for: whatever shows one as paid removes it. Until
 * then the same order is paid again. They outlive a reload, but no log-out; a day later the same is bought anew.
 */
export const openPayments = {
  get: (name: string) => read()[name],
  add: (name: string, payment: OpenPayment) => write({ ...read(), [name]: { ...payment, since: Date.now() } }),
  /** The person knows that the order is unpaid. From now on a higher balance no longer counts as its payment. */
  noteUnpaid({ order_sn }: Pick<Order, 'order_sn'>) {
    const noted = Object.entries(read()).map(([name, payment]) => {
      if (payment.order_sn !== order_sn) return [name, payment]
      if (payment.czhi_type) storage.remove('fen_expected')
      return [name, { ...payment, isTold: true }]
    })
    write(Object.fromEntries(noted))
  },
  remove: ({ order_sn }: Pick<Order, 'order_sn'>) =>
    write(Object.fromEntries(Object.entries(read()).filter(([, payment]) => payment.order_sn !== order_sn))),
  /** What was paid in this conversation stands in it now. */
  async removePaidIn(mark_id: string) {
    for (const payment of Object.values(read()))
      if (payment.chat?.split('/')[4] === mark_id && (await readOrderStatus(payment.order_sn)) === PayStatus.Paid)
        openPayments.remove(payment)
  },
}

const read = () =>
  Object.fromEntries(
    Object.entries(storage.get('openPayments') ?? {}).filter(([, { since }]) => Date.now() - since < DAY_MS),
  )
const write = (payments: ReturnType<typeof read>) =>
  Object.keys(payments).length ? storage.set('openPayments', payments) : storage.remove('openPayments')
