import { expect, test, vi } from 'vitest'
import { scaled } from '@/common/tools/addresses'
import { appConfig } from '@/settings'
import noPicture from '@/static/images/no-picture.svg'
import { msConversion, setImgNewPath, setImgPath, timemove } from './filters'

test('pictures get their host; own addresses and packed pictures stay as they are, foreign ones are not loaded', () => {
  expect(setImgPath('/static/a.png')).toBe(`${appConfig.imgUrl}/static/a.png`)
  expect(setImgNewPath('/static/a.png')).toBe(`${appConfig.imgQnUrl}/static/a.png`)
  const own = [
    `${appConfig.imgQnUrl}/a.png`,
    `${appConfig.imgUrl.replace('https', 'http')}/a.png`,
    'https://faces.velqa.test/a',
  ]
  for (const address of [...own, '../../static/a.png', 'blob:abc']) expect(setImgPath(address)).toBe(address)
  const { host } = new URL(appConfig.imgUrl)
  const foreign = [
    'https://x.example/a.png',
    ' https://x.example/a.png',
    `https://${host}.x.example/a.png`,
    `https://${host}@x.example/a.png`,
    'https://x.example/../../static/a.png',
    undefined,
    '',
  ]
  expect(foreign.map(setImgPath)).toEqual(foreign.map(() => noPicture))
  expect(setImgPath('//x.example/../../static/a.png')).toMatch(`${appConfig.imgUrl}/`)
})

test('a person without a portrait gets the placeholder, which has no small copy', () => {
  expect(scaled(setImgPath('/static/a.png'), 70, 60)).toBe(`${appConfig.imgUrl}/static/a.png?imageView2/0/w/70/h/60`)
  expect(scaled(setImgPath(''), 70, 60)).toBe(noPicture)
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
