import { storage } from '@/platform/storage'
import { COMPANY, type Kind } from './title'

/**
 * What the pages about invoices tell each other. It outlives a restart of the app and ends with the session; a page
 * that is open then keeps what it has read.
 */
export const handOver = {
  /** The person has just picked a title: the application page beneath fills it in. */
  isPickNew: false,

  /** The kind of title that was in use last. */
  get kind() {
    return storage.get('type')
  },
  set kind(kind: Kind | undefined) {
    if (kind !== undefined) storage.set('type', kind)
  },

  /** An application is open: on the page of titles a tap picks one instead of editing it. */
  get isPicking() {
    return storage.get('create') === 'create'
  },
  set isPicking(isPicking) {
    storage.set('create', isPicking ? 'create' : 'a')
  },

  get orders() {
    return storage.get('order_id')
  },

  /** An application for these orders. */
  begin(orders: string[]) {
    storage.set('order_id', orders)
    storage.set('chooseid0', 'a')
    storage.set('chooseid1', 'a')
    storage.set('type', COMPANY)
  },

  /** These orders have been applied for: no other application may name them. */
  settle(orders: string[]) {
    const open = handOver.orders?.filter((order) => !orders.includes(order))
    storage.set('order_id', open ?? [])
  },

  pick(kind: Kind, id: number) {
    storage.set(`chooseid${kind}`, id)
    handOver.kind = kind
    handOver.isPickNew = true
  },
  /** The id of the title that was picked; "a" stands for the default one. */
  picked: (kind: Kind) => storage.get(`chooseid${kind}`),
  /** The title has been deleted. */
  forget(id: number) {
    for (const key of ['chooseid0', 'chooseid1'] as const) if (storage.get(key) === id) storage.set(key, 'a')
  },
}
