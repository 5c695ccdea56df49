import type { PayMethod } from '@/common/api/payment'
import { storage } from '@/platform/storage'
import type { Order } from './executors'

export interface OpenPayment extends Order {
  /** What the order was made for: the same again is the same order. */
  request: string
  method: PayMethod
}

/** Payments whose result this phone has not heard, by what they are for. They outlive a reload, but no log-out. */
export const openPayments = {
  get: (name: string) => storage.get('openPayments')?.[name],
  add: (name: string, payment: OpenPayment) =>
    storage.set('openPayments', { ...storage.get('openPayments'), [name]: payment }),
  remove(name: string) {
    const { [name]: _, ...others } = storage.get('openPayments') ?? {}
    if (Object.keys(others).length) storage.set('openPayments', others)
    else storage.remove('openPayments')
  },
}
