import { expect, test } from 'vitest'
import { $store } from '@/common/store'
import { ann, type fakeService, openStill, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { previewPictures } from '@/platform/device/pictures'
import { dismissDialog, showModal } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { useOffers } from './useOffers'

const GIFT = 'coupon/CouponTemplate/getNewUser'
const INVITATION = 'teacher/Teacher/getExperienceRec'
const COUPONS = 'coupon/CouponTemplate/getOldUserReturnList'
const QUESTIONS = 'user/UserTag/checkTagQuestion'
const TAKE = 'coupon/CouponTemplate/receive'

const gift = { data: { data: { status: 1, is_receive: 1 }, list: { experience: [{ id: 1 }], coupon: [{ id: 2 }] } } }
const everything = {
  [GIFT]: gift,
  [INVITATION]: { data: { status: 1, tip: '有空', count: 3 } },
  [COUPONS]: { data: { is_pop: 1, list: [{ id: 7 }, { id: 8 }] } },
  [QUESTIONS]: { data: { status: 0, open: 1 } },
  'teacher/Teacher/getPopRec': { data: { status: 1, pop_time: 5, teacher: { id: 27 } } },
}

async function openHome(answers: Parameters<typeof fakeService>[0] = everything) {
  $store.match_switch = true
  const home = await openStill('pages/my/my', () => useOffers(() => false), answers)
  storage.set('experience_time', Date.now())
  const { offer } = home.page
  return { ...home, ...home.page, shown: () => Object.keys(offer.value).join() }
}

test('somebody who has been away: one thing at a time, with ten seconds for the page in between', async () => {
  signIn(ann)
  const { start, shown, refuseCoupons, close, recommendation, asked, answers } = await openHome({
    ...everything,
    [GIFT]: { data: { data: { status: 0 } } },
  })
  start({ ...ann, is_paid: 1 })
  await settled()
  expect(shown()).toBe('coupons')
  await settled(30_000)
  expect([shown(), asked(INVITATION)]).toEqual(['coupons', []])

  refuseCoupons()
  expect(shown()).toBe('')
  await settled()
  expect(asked(TAKE)).toEqual([{ ids: '7,8', op: 0, gift_method: '6' }])
  await settled(9900)
  expect(shown()).toBe('')
  await settled(100)
  expect(pages.top?.path).toBe('pages/module_home/problemSelection')
  await pages.back()
  start({ ...ann, is_paid: 1 })

  await settled(10_000)
  expect(shown()).toBe('invitation')
  close()
  answers[INVITATION] = { data: { status: 0 } }
  start({ ...ann, is_paid: 1 })
  await settled(10_000)
  expect(recommendation.isShown.value).toBe(false)
  await settled(5000)
  expect([shown(), recommendation.isShown.value]).toEqual(['', true])
})

test('a visitor’s gift comes ten seconds after the start, and stands there again once they have signed in', async () => {
  const { start, shown, leaveGift, takeGift, hasLeftGift } = await openHome()
  start({})
  await settled(9900)
  expect(shown()).toBe('')
  await settled(200)
  expect(shown()).toBe('gift')
  leaveGift()
  expect(hasLeftGift.value).toBe(true)
  start({})
  await settled(20_000)
  expect(shown()).toBe('')

  signIn({ ...ann, id: 16 })
  start(ann)
  await settled()
  expect([shown(), hasLeftGift.value]).toEqual(['gift', false])
  takeGift()
  await settled()
  expect([shown(), told()]).toEqual(['', '领取成功'])
  await settled(1000)
  expect(pages.top?.path).toBe('pages/module_home/matching/releaseOrder')
})

test('what the person has opened, or a page on top, is not covered, and uses up nothing', async () => {
  const { start, shown } = await openHome()
  showModal({ content: '确定吗' })
  start({})
  await settled(20_000)
  expect([shown(), storage.get('show_experience')]).toEqual(['', undefined])
  dismissDialog()
  await settled(5000)
  await pages.push('pages/module_my/about')
  await settled(20_000)
  expect([shown(), storage.get('show_experience')]).toEqual(['', undefined])
})

test('a picture that somebody looks at is not covered; a back closes it, and then the offer', async () => {
  await import('@/platform/device/picturesPreview')
  const { start, shown, hasLeftGift } = await openHome()
  previewPictures(['/uploads/1.png'])
  start({})
  await settled(20_000)
  expect([shown(), storage.get('show_experience')]).toEqual(['', undefined])
  systemBack()
  await settled(11_000)
  expect(shown()).toBe('gift')
  systemBack()
  expect([shown(), hasLeftGift.value]).toEqual(['', true])
})

test('where nobody can be matched the gift is used up unseen', async () => {
  const { start, shown } = await openHome()
  $store.match_switch = false
  start({})
  await settled(11_000)
  expect([shown(), storage.get('show_experience')]).toEqual(['', 1])
})

test.each([
  ['a refusal keeps the gift', { code: 2, msg: '活动太火爆' }, gift, 'gift', '活动太火爆'],
  ['a lost answer that has arrived counts', new Response('', { status: 502 }), {}, '', '领取成功'],
  ['a lost answer that has not arrived keeps it', new Response('', { status: 502 }), gift, 'gift', undefined],
])('%s', async (_, answer, now, stays, text) => {
  signIn(ann)
  const { start, shown, takeGift, answers } = await openHome({ [GIFT]: gift })
  start(ann)
  await settled(10_100)
  answers[TAKE] = () => (answer.constructor === Response ? answer.clone() : answer)
  answers[GIFT] = 'data' in now ? now : { data: { data: { status: 0 } } }
  takeGift()
  await settled(100)
  expect(shown()).toBe(stays)
  if (text) expect(told()).toBe(text)
})

test.each([
  ['去使用 leads to the listeners', true, 'pages/utterance/utterance'],
  ['the large button only claims', false, 'pages/my/my'],
])('%s', async (_, isForUse, where) => {
  signIn(ann)
  const { start, takeCoupons, shown, asked } = await openHome({ [COUPONS]: everything[COUPONS] })
  start({ ...ann, is_paid: 1 })
  await settled()
  takeCoupons(isForUse)
  await settled(1100)
  expect([asked(TAKE), shown()]).toEqual([[{ ids: '7,8', op: 1, gift_method: '6' }], ''])
  expect(pages.top?.path).toBe(where)
})

test('a log-out takes everything along', async () => {
  signIn(ann)
  const { start, shown } = await openHome()
  start({ ...ann, is_paid: 1 })
  await settled()
  expect(shown()).toBe('coupons')
  $user.setUserInfoStorage(false)
  await settled(30_000)
  expect(shown()).toBe('')
})
