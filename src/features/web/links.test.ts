import { expect, test } from 'vitest'
import { fakeService, openPageWith, settled, signIn, told } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { openWebUrl, useAdvert } from './links'

const COUPON = 'coupon/CouponTemplate/receiveExperienceV2'

const open = () => openPageWith('pages/utterance/utterance', useAdvert)

test.each([
  ['https://velqa.example/a?b=1&c=2#d', 'pages/home/webview', { src: 'https://velqa.example/a?b=1&c=2#d' }],
  ['home/webview?src=https%3A%2F%2Fvelqa.example', 'pages/home/webview', { src: 'https://velqa.example' }],
  ['module_home/search?key=1', 'pages/module_home/search', { key: '1' }],
  ['mind/mind', 'pages/mind/mind', {}],
  ['my/my?from=banner', 'pages/my/my', { from: 'banner' }],
  ['', 'pages/utterance/utterance', {}],
])('the link "%s" leads to %s', async (link, path, query) => {
  await open()
  openWebUrl(link)
  await settled()
  expect(pages.top).toMatchObject({ path, query })
})

test('an advert with a coupon counts the tap, gives the coupon once and leads to a request', async () => {
  const { asked, answers } = fakeService()
  signIn()
  const openAdvert = await open()
  const advert = { id: 7, image: '', show_type: 4 }

  answers[COUPON] = { code: 2, msg: '已经领取过了' }
  await openAdvert(advert)
  expect([told(), pages.top?.path]).toEqual(['已经领取过了', 'pages/utterance/utterance'])

  answers[COUPON] = { code: 1 }
  await Promise.all([openAdvert(advert), openAdvert(advert)])
  expect(pages.top?.path).toBe('pages/module_home/matching/releaseOrder')
  expect(asked(COUPON)).toEqual(Array(2).fill({ ids: 7, op: 1, gift_method: '5' }))
})
