import type { PayMethod } from '@/common/api/payment'
import type { StorageKeys } from '@/common/storageKeys'
import { storage } from '@/platform/storage'
import type { Order } from './executors'

/** Where a payment leads, and who was paid. */
export type WayBack = Partial<
  Pick<StorageKeys, 'pay_back' | 'pay_back2' | 'pay_back_from_id' | 'pay_list_id' | 'czhi_type'>
>

/** What pages read on the way back from a provider. */
export function handOver({ order_sn, payTWtype }: Order, pay_payment: PayMethod, wayBack: WayBack) {
  const keys = { order_sn, pay_payment, order_payTWtype: payTWtype, ...wayBack }
  for (const [key, value] of Object.entries(keys)) storage.set(key as 'order_sn', value as string)
}

/** Removes what was written down for the way back: otherwise other pages would ask about a payment that is over. */
export function endHandOver() {
  for (const key of [
    'order_sn',
    'pay_list_id',
    'pay_payment',
    'order_payTWtype',
    'pay_back_from_id',
    'czhi_type',
  ] as const)
    storage.remove(key)
}

/** The person has left the sheet: a later payment must not lead to where this one would have. */
export function forgetWayBack() {
  storage.remove('pay_back')
  storage.remove('pay_back2')
}
