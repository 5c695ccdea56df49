/*
 * Runs one purchase story against both the browser's port, which refuses to sell, and the double,
 * which sells through a sheet.
 */
import { expect, test } from 'vitest'
import { tap } from '@/platform/testing/tap'
import { type ApplePurchases, applePurchases as browser } from '.'
import { applePurchases as double } from './double'

const sides: [string, ApplePurchases][] = Object.entries({ browser, double })

test.each(sides)('%s: what was bought is delivered to its buyer until it is finished', async (name, apple) => {
  const cancelled = apple.requestPayment('coins60', '15')
  await Promise.all([expect(cancelled).rejects.toThrow(), tap('取消')])

  // The browser's refusal becomes undefined here, so that the same steps can go on for both sides.
  const bought = apple.requestPayment('coins60', '15').catch(() => undefined)
  await tap('购买')
  const transaction = await bought
  expect(Boolean(transaction)).toBe(name === 'double')
  const left = () => apple.restoreCompletedTransactions('15')
  expect(await left()).toMatchObject(transaction ? [transaction] : [])
  // Another person, 16, must not be given what 15 has bought.
  expect(await apple.restoreCompletedTransactions('16')).toEqual([])
  if (transaction) await apple.finishTransaction(transaction)
  expect(await left()).toEqual([])
})
