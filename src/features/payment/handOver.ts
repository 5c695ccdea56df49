import type { StorageKeys } from '@/common/storageKeys'
import { storage } from '@/platform/storage'

type HandOver = Pick<
  StorageKeys,
  'order_sn' | 'pay_list_id' | 'pay_payment' | 'order_payTWtype' | 'pay_back' | 'pay_back2' | 'pay_back_from_id'
>

/** What pages on the way back from a provider read. */
export function handOver(keys: Partial<HandOver>) {
  for (const [key, value] of Object.entries(keys)) storage.set(key as 'order_sn', value as string)
}

/** Other pages read the same keys: one that is forgotten makes them ask about somebody else's payment. */
export function endHandOver() {
  for (const key of ['order_sn', 'pay_list_id', 'pay_payment', 'order_payTWtype', 'pay_back_from_id'] as const)
    storage.remove(key)
}
