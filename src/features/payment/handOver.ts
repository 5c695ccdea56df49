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

/** Other pages read the same keys: one that is forgotten makes them ask about somebody else's payment. */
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

/** The sheet has been left: where its payment would have led is nobody's business any more. */
export function forgetWayBack() {
  storage.remove('pay_back')
  storage.remove('pay_back2')
}
