import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { fakeService, openPageWith } from '@/common/testing'
import { events } from '@/platform/events'
import { pages, systemBack } from '@/platform/pages/stack'
import { useRecommendation } from './useRecommendation'

async function openPage(pop_time?: number, isCovered?: () => boolean) {
  fakeService({ 'teacher/Teacher/getPopRec': { data: { status: 1, pop_time, teacher: { id: 27 } } } })
  const recommended = await openPageWith('pages/utterance/utterance', () => useRecommendation(isCovered))
  vi.useFakeTimers()
  return recommended
}

test('shows after the delay that the service names, for ten seconds, and once in a run', async () => {
  const { ask, isShown, secondsLeft } = await openPage(3)
  await ask()
  await vi.advanceTimersByTimeAsync(2900)
  expect(isShown.value).toBe(false)
  await vi.advanceTimersByTimeAsync(100 + 4000)
  expect([isShown.value, secondsLeft.value]).toEqual([true, 6])
  await vi.advanceTimersByTimeAsync(6000)
  expect(isShown.value).toBe(false)

  await ask()
  await vi.advanceTimersByTimeAsync(5000)
  expect(isShown.value).toBe(false)
})

test('does not come between a finger and what the person has opened', async () => {
  const isCovered = ref(true)
  const { ask, isShown } = await openPage(3, () => isCovered.value)
  await ask()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(isShown.value).toBe(false)
  isCovered.value = false
  await vi.advanceTimersByTimeAsync(9000)
  expect(isShown.value).toBe(false)
  await vi.advanceTimersByTimeAsync(1100)
  expect(isShown.value).toBe(true)
  systemBack()
  expect(isShown.value).toBe(false)
})

test('does not show over another page, nor when the person comes back before a new answer or has been signed out', async () => {
  const { ask, isShown } = await openPage()
  await ask()
  vi.useRealTimers()
  await pages.push('pages/module_my/about')
  await pages.back()
  vi.useFakeTimers()
  await vi.advanceTimersByTimeAsync(6000)
  expect(isShown.value).toBe(false)

  await ask()
  events.emit('tuichuToken', {})
  await vi.advanceTimersByTimeAsync(6000)
  expect(isShown.value).toBe(false)
})
