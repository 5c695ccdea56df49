import { beforeEach, expect, test, vi } from 'vitest'
import { formatDuration, get_time } from './times'

beforeEach(() => {
  // A Thursday.
  vi.useFakeTimers({ now: new Date(2026, 0, 15, 1, 40) })
})

test.each([
  ['a message of tonight', [2026, 0, 15, 1, 5, 0], '01:05'],
  ['the first second of today', [2026, 0, 15, 0, 0, 0], '00:00'],
  ['a clock that runs ahead', [2026, 0, 16, 9, 30, 0], '09:30'],
  ['the last second of yesterday', [2026, 0, 14, 23, 59, 59], '昨天'],
  ['two days ago', [2026, 0, 13, 23, 59, 59], '星期二'],
  ['six days before midnight', [2026, 0, 9, 0, 0, 0], '星期五'],
  ['anything earlier', [2026, 0, 8, 23, 59, 59], '2026-01-08'],
] as const)('%s', (_, [year, month, day, hour, minute, second], label) => {
  expect(get_time(new Date(year, month, day, hour, minute, second).getTime() / 1000)).toBe(label)
})

test('without a time it is now; a date in words is not', () => {
  expect([get_time(), get_time(0), get_time('2026-01-08 09:30')]).toEqual(['01:40', '01:40', '2026-01-08 09:30'])
})

test('minutes count on after an hour', () => expect(formatDuration(3725)).toBe('62:05'))
