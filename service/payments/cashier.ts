import type { ServerResponse } from 'node:http'
import type { Received } from '../engine/http'
import type { Service } from '../engine/service'
import { decide } from '.'

/** What the service hands to the app for the provider's own. */
export const providerOrder = (order_sn: string, amount: number, subject: string) =>
  new URLSearchParams({ order_sn, amount: amount.toFixed(2), subject }).toString()

/** The provider's side: `POST /cashier?order_sn=…&result=paid`. It tells the service, unless its notice is held back. */
export function serveCashier(service: Service, { query }: Received, response: ServerResponse) {
  const payment = service.world.payments[query.get('order_sn') ?? '']
  const result = query.get('result')
  if (!payment || (result !== 'paid' && result !== 'failed')) return response.writeHead(404).end()
  if (!payment.isHeld) decide(service, payment, result)
  response.writeHead(204).end()
}
