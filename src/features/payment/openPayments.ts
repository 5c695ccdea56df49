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
 * Orders that may still be unpaid, by what they are for: another attempt pays the same order. They go once anything
 * shows them as paid, at a log-out, or after a day.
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
