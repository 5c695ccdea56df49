import { beforeEach, expect, test, vi } from 'vitest'
import { h, ref } from 'vue'
import { readAs } from '@/common/api/shape'
import { openPageWith, settled } from '@/common/testing'
import Countdown from './Countdown.vue'

beforeEach(() => void vi.useFakeTimers())

async function open(left: unknown, hours = false) {
  const endsAt = ref(readAs('end', left) ?? 0)
  const onFinishTime = vi.fn()
  const draw = () => h('p', [h(Countdown, { endsAt: endsAt.value, hours, onFinishTime })])
  await openPageWith('pages/module_my/about', () => {}, { draw })
  return { endsAt, onFinishTime, text: () => document.querySelector('time')?.textContent }
}

test('counts by the clock, also while the phone sleeps, and tells the end once', async () => {
  const { endsAt, onFinishTime, text } = await open('90500')
  expect(text()).toBe('01:31')
  await settled(500)
  expect(text()).toBe('01:30')

  vi.setSystemTime(Date.now() + 80_000)
  await settled(1000)
  expect([text(), onFinishTime.mock.calls.length]).toEqual(['00:09', 0])
  await settled(60_000)
  expect([text(), onFinishTime.mock.calls.length]).toEqual(['00:00', 1])

  endsAt.value = Date.now() + 2000
  await settled(5000)
  expect(onFinishTime).toHaveBeenCalledTimes(2)
})

test.each([
  [3_661_000, false, '61:01'],
  [3_661_000, true, '01:01:01'],
  [0, false, '00:00'],
  ['', true, '00:00:00'],
])('%j ms with hours %s read %s', async (left, hours, shown) => {
  expect((await open(left, hours)).text()).toBe(shown)
})
