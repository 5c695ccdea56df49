import { storage } from '@/platform/storage'

const AWAY_MS = 600_000

/** What is being paid was begun some minutes ago, in a window that has been closed or reloaded since. */
export function beginAnew() {
  const left = Object.entries(storage.get('openPayments') ?? {})
  const older = left.map(([name, payment]) => [name, { ...payment, since: payment.since - AWAY_MS }])
  storage.set('openPayments', Object.fromEntries(older))
}
