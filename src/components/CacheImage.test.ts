import { expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { openPageWith } from '@/common/testing'
import { appConfig } from '@/settings'
import CacheImage from './CacheImage.vue'

test('a failing picture is tried ten more times and then left empty, until its page asks again', async () => {
  const round = ref(1)
  const draw = () => h(CacheImage, { url: '/1.png', round: round.value })
  await openPageWith('pages/my/my', () => {}, { draw })
  vi.useFakeTimers()
  const picture = () => document.querySelector<HTMLImageElement>('section img')
  let attempts = 0
  for (; picture(); attempts++) {
    picture()?.dispatchEvent(new Event('error'))
    await vi.advanceTimersByTimeAsync(200)
  }
  expect(attempts).toBe(11)

  round.value++
  await nextTick()
  await vi.advanceTimersByTimeAsync(200)
  expect(picture()?.src).toBe(`${appConfig.imgUrl}/1.png`)

  picture()?.dispatchEvent(new Event('load'))
  const loaded = picture()
  round.value++
  await vi.advanceTimersByTimeAsync(500)
  expect(picture()).toBe(loaded)
})
