/*
 * Checks when ids come out as empty strings: in a browser, before consent, and after a refusal.
 */
import { expect, test, vi } from 'vitest'
import { app } from '@/platform/app'
import { plugIn } from '@/platform/port'
import { identifiers, phoneIds } from '.'

const readAll = () => Promise.all(Object.values(identifiers).map((read) => read()))

test('a browser has no ids', async () => {
  // With consent given, the empty strings come from the port's own answers.
  app.giveConsent()
  expect(await readAll()).toEqual(['', '', '', ''])
})

test('a phone is not asked for its ids before the person has agreed, and one that it refuses is empty', async () => {
  const { phoneIds: double } = await import('./double')
  const oaid = vi.spyOn(double, 'oaid')
  plugIn(phoneIds, async () => double)
  expect(await readAll()).toEqual(['', '', '', ''])
  expect(oaid).not.toHaveBeenCalled()

  app.giveConsent()
  // In the order of the keys: oaid and imei are filled, while the double keeps the last two for
  // ios.
  expect(await readAll()).toEqual([expect.stringMatching(/./), expect.stringMatching(/./), '', ''])
  oaid.mockRejectedValue(new Error('refused'))
  expect(await identifiers.oaid()).toBe('')
})
