/*
 * Checks isResting against a faked clock, for rests within a day, past midnight and of no length.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isResting } from './rest'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['22:00', '07:00', '23:59', true],
  ['22:00', '07:00', '06:59', true],
  ['22:00', '07:00', '07:00', false],
  ['12:00', '13:30', '13:00', true],
  ['12:00', '13:30', '11:59', false],
  ['08:00', '08:00', '08:00', false],
])('a rest from %s to %s at %s', (start_time, end_time, now, rests) => {
  // Without an offset, this date and time is read in the machine's own time zone.
  vi.setSystemTime(new Date(`2027-01-01T${now}`))
  expect(isResting({ rests: [{ id: 1, start_time, end_time }] } as never)).toBe(rests)
})
