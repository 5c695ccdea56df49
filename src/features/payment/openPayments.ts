import type { PayMethod } from '@/common/api/payment'
import { storage } from '@/platform/storage'
import type { Order } from './executors'

export interface OpenPayment extends Order {
  /** What the order was made for: the same again is the same order. */
  request: string
  method: PayMethod
}

const DAY_MS = 86_400_000

/**
 * Payments that are not known to be paid, by what they are for. They outlive a reload, but no log-out; a day later the
 * same is bought anew.
 */
export const openPayments = {
  get(name: string) {
    const payment = storage.get('openPayments')?.[name]
    return payment && Date.now() - payment.since < DAY_MS ? payment : undefined
  },
  add: (name: string, payment: OpenPayment) =>
    storage.set('openPayments', { ...storage.get('openPayments'), [name]: { ...payment, since: Date.now() } }),
  remove(name: string) {
    const { [name]: _, ...others } = storage.get('openPayments') ?? {}
    if (Object.keys(others).length) storage.set('openPayments', others)
    else storage.remove('openPayments')
  },
  removeOrder(order_sn: string) {
    for (const [name, payment] of Object.entries(storage.get('openPayments') ?? {}))
      if (payment.order_sn === order_sn) openPayments.remove(name)
  },
}
