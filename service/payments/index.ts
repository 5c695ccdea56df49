import type { ServerResponse } from 'node:http'
import type { Received } from '../engine/http'
import { reachOf, type Service } from '../engine/service'
import type { Subject } from '../engine/subject'
import { pick } from '../engine/unknown'
import type { Person, World } from '../engine/world'
import { cashierPage } from './cashier'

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
  /** The provider keeps its notice back: the service hears of the result by the control `settle` alone. */
  isHeld?: boolean
}

export const payments: Subject = {
  tables: () => ({ payments: {} }),
  controls: {
    settle(service, { order_sn, result }: Payment) {
      const payment = pick(service.world.payments, order_sn)
      if (result === 'pending') payment.isHeld = true
      else decide(service, payment, result)
      return {}
    },
  },
  sites: { cashier: serveCashier },
}

export function expectPayment(
  world: World,
  kind: string,
  { id }: Person,
  order_sn = `P${Date.now()}${Object.keys(world.payments).length}`,
): Payment {
  world.payments[order_sn] = { order_sn, kind, by: id, result: 'pending' }
  return world.payments[order_sn]
}

/** The provider's notice. It may come twice; nobody gets anything twice. */
export function decide(service: Service, payment: Payment, result: Payment['result']) {
  if (payment.result === result || payment.result === 'paid') return
  payment.result = result
  const reach = reachOf(service)
  service.subjects.payments[payment.kind]?.(reach, payment)
  reach.send(payment.by, { type: 'pay', msg: result === 'paid' ? 'ok' : 'fail' })
}

/** What the service hands to the app for the provider's own. */
export const providerOrder = (order_sn: string, amount: number, subject: string) =>
  new URLSearchParams({ order_sn, amount: amount.toFixed(2), subject }).toString()

/**
 * The provider's side. `/cashier` with an order, in its address or by a form, is the page on which people pay in a browser.
 * With `result` it tells the service, unless its notice is held back, and goes on to `next`.
 */
export function serveCashier(service: Service, { query, body }: Received, response: ServerResponse) {
  const asked = new URLSearchParams([...query, ...new URLSearchParams(body.toString())])
  const payment = service.world.payments[asked.get('order_sn') ?? '']
  const result = asked.get('result')
  if (!payment) return response.writeHead(404).end()
  if (result !== 'paid' && result !== 'failed')
    return response
      .writeHead(200, { 'content-type': 'text/html; charset=utf-8' })
      .end(cashierPage(asked, payment.result === 'paid'))
  if (!payment.isHeld) decide(service, payment, result)
  const next = asked.get('next')
  response.writeHead(next ? 303 : 204, next ? { location: next } : {}).end()
}
