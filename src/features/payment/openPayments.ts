import type { PayMethod } from '@/common/api/payment'
import { storage } from '@/platform/storage'
import type { Order } from './executors'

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
  list: () => Object.values(read()),
  add: (name: string, payment: OpenPayment) => write({ ...read(), [name]: { ...payment, since: Date.now() } }),
  /** The person knows that the order is unpaid. */
  noteUnpaid({ order_sn }: Pick<Order, 'order_sn'>) {
    const noted = Object.entries(read()).map(([name, payment]) => [
      name,
      payment.order_sn === order_sn ? { ...payment, isTold: true } : payment,
    ])
    write(Object.fromEntries(noted))
  },
  has: ({ order_sn }: Pick<Order, 'order_sn'>) => openPayments.list().some((one) => one.order_sn === order_sn),
  remove: ({ order_sn }: Pick<Order, 'order_sn'>) =>
    write(Object.fromEntries(Object.entries(read()).filter(([, payment]) => payment.order_sn !== order_sn))),
}

const read = () =>
  Object.fromEntries(
    Object.entries(storage.get('openPayments') ?? {}).filter(([, { since }]) => Date.now() - since < DAY_MS),
  )
const write = (payments: ReturnType<typeof read>) =>
  Object.keys(payments).length ? storage.set('openPayments', payments) : storage.remove('openPayments')
