import { expect, test } from 'vitest'
import { progressOf } from './level'

test('a level is full at its end, and the highest one always', () => {
  const cases = [
    [33, 200],
    [298, 300],
    [299, 300],
    [450, 300],
    [20, 0],
    [20, undefined],
  ] as const
  expect(cases.map(([points, end]) => progressOf(points, end))).toEqual([17, 99, 100, 100, 100, 0])
})
