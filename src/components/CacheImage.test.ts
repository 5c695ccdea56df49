import { expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { openPageWith } from '@/common/testing'
import { appConfig } from '@/settings'
import CacheImage from './CacheImage.vue'

test('a failing picture is tried ten more times and then left empty, until its page asks again', async () => {
  const variableNum = ref(1)
  const draw = () => h(CacheImage, { url: '/1.png', variableNum: variableNum.value })
  await openPageWith('pages/my/my', () => {}, { draw })
  vi.useFakeTimers()
  const picture = () => document.querySelector<HTMLImageElement>('section img')
  let attempts = 0
  for (; picture(); attempts++) {
    picture()?.dispatchEvent(new Event('error'))
    await vi.advanceTimersByTimeAsync(200)
  }
  expect(attempts).toBe(11)

  variableNum.value++
  await nextTick()
  await vi.advanceTimersByTimeAsync(200)
  expect(picture()?.src).toBe(`${appConfig.imgUrl}/1.png`)

  picture()?.dispatchEvent(new Event('load'))
  const loaded = picture()
  variableNum.value++
  await vi.advanceTimersByTimeAsync(500)
  expect(picture()).toBe(loaded)
})
