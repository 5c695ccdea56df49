import { expect, test, vi } from 'vitest'
import noPicture from '@/static/images/no-picture.svg'
import { msConversion, setImgNewPath, setImgPath, timemove } from './filters'

test('pictures get their host; whole addresses and packed pictures stay as they are', () => {
  expect(setImgPath('/static/a.png')).toMatch(/^https?:\/\/.+\/static\/a\.png$/)
  expect(setImgNewPath('/static/a.png')).toMatch(/^https?:\/\/.+\/static\/a\.png$/)
  for (const address of ['https://x.example/a.png', '../../static/a.png', 'blob:abc']) {
    expect(setImgPath(address)).toBe(address)
  }
  expect(setImgPath('')).toBe(noPicture)
  expect(setImgNewPath(undefined)).toBe(noPicture)
})

test('durations are cut to whole seconds', () => {
  expect([999, 1999.9, '3000', undefined].map((ms) => msConversion(ms))).toEqual([0, 1, 3, 0])
})

test('the time until a date shows in its largest unit', () => {
  const now = new Date(2025, 5, 1, 12)
  vi.useFakeTimers({ now })
  const minutes = 60_000
  const texts = [2880 + 5, 180 + 5, 5, 0.5, 0, -90].map((away) => timemove(now.getTime() + away * minutes))
  expect(texts).toEqual(['2天', '3小时', '5分钟', '30秒', '0秒', '-1小时'])
})
