import { storage } from '@/platform/storage'
import { COMPANY, type Kind } from './title'

/**
 * What the pages about invoices hand on to each other. It outlives the app, and goes with the session: then whoever has
 * something already keeps it.
 */
export const handOver = {
  /** A title has just been picked: the application beneath takes it. */
  isPickNew: false,

  /** The kind of title that was in use last. */
  get kind() {
    return storage.get('type')
  },
  set kind(kind: Kind | undefined) {
    if (kind !== undefined) storage.set('type', kind)
  },

  /** An application is open: a tap on a title picks it. */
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

  /** These have been applied for: no other form may do so again. */
  settle(orders: string[]) {
    const open = handOver.orders?.filter((order) => !orders.includes(order))
    storage.set('order_id', open ?? [])
  },

  pick(kind: Kind, id: number) {
    storage.set(`chooseid${kind}`, id)
    handOver.kind = kind
    handOver.isPickNew = true
  },
  /** "a" where the default counts. */
  picked: (kind: Kind) => storage.get(`chooseid${kind}`),
  /** There is no such title any more. */
  forget(id: number) {
    for (const key of ['chooseid0', 'chooseid1'] as const) if (storage.get(key) === id) storage.set(key, 'a')
  },
}
