import { reachOf } from '../engine/service'
import type { Subject } from '../engine/subject'
import { pick } from '../engine/unknown'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** By their order's number. */
    payments: Record<string, Payment>
  }
}

/** A payment that is made outside the app. The subject that it pays for says what comes of it. */
export interface Payment {
  order_sn: string
  kind: string
  by: number
  result: 'paid' | 'failed' | 'pending'
}

export const payments: Subject = {
  tables: () => ({ payments: {} }),
  controls: {
    settle(service, { order_sn, result }: Payment) {
      const payment = pick(service.world.payments, order_sn)
      // A provider may tell the same twice; nobody gets anything twice.
      if (payment.result === result) return {}
      payment.result = result
      service.subjects.payments[payment.kind]?.(reachOf(service), payment)
      return {}
    },
  },
}

export function expectPayment(world: World, kind: string, { id }: Person): Payment {
  const order_sn = `P${Date.now()}${Object.keys(world.payments).length}`
  world.payments[order_sn] = { order_sn, kind, by: id, result: 'pending' }
  return world.payments[order_sn]
}
