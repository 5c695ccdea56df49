import { expect, test, vi } from 'vitest'
import { fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { tidyHours, tidyYuan, toggleService } from './couponFields'
import { useGiftCoupon } from './useGiftCoupon'
import { useReward } from './useReward'

const GIVE = 'coupon/CouponGive/create'
const MESSAGES = 'im/Chat/getPageListV2'
const GIFTS = 'teacher/Gifts/getList'
const ORDER = 'teacher/GiftsOrder/create'
const silence = () => new Response(null, { status: 502 })

test.each([
  ['', 1, 1],
  ['0.5', 1, 1],
  ['012', 1, 12],
  ['12.0', 1, 12],
  ['12.345', 1, 12.34],
  ['1.13', 1, 1.13],
  ['1.2.3', 1, 1.23],
  ['19.999元', 1, 19.99],
  ['10', 15, 15],
])('"%s" yuan, at least %s, are %s', (text, least, yuan) => {
  expect(tidyYuan(text, least)).toBe(yuan)
})

test('hours stay within three days; all services chosen are every service', () => {
  expect(['', '007', '100', '2.4'].map(tidyHours)).toEqual([1, 7, 72, 24])
  const taps = [1, 2, 3, 2, 0, 0]
  const seen = taps.map((_, at) => taps.slice(0, at + 1).reduce(toggleService, [] as number[]))
  expect(seen).toEqual([[1], [1, 2], [0, 1, 2, 3], [1, 3], [0, 1, 2, 3], []])
})

async function openCoupon() {
  signIn(lea)
  const messages = [{ mid: 5, type: 8, from: lea.id, to: 15 }]
  const service = fakeService({
    [MESSAGES]: ({ fields: { page } }) => ({ data: { list: messages.toReversed().slice((page - 1) * 20, page * 20) } }),
  })
  const query = { mark_id: '903', fid: '15' }
  const open = () => openPageWith('pages/module_utterance/zengsong_coupons', useGiftCoupon, { query })
  const form = await open()
  Object.assign(form.fields, { price: '10', min_price: '15', hour: '24', services_type: [1, 3] })
  return { form, open, messages, ...service }
}

test('a coupon is given once; the page beneath hears of it when it is back in sight', async () => {
  const { form, asked } = await openCoupon()
  const heard: unknown[] = []
  events.on('initChatyhq', () => heard.push(paths().at(-1)))
  form.fields.price = ''
  await form.submit()
  expect(told()).toBe('请输入优惠券金额!')
  form.fields.price = '10'
  await Promise.all([form.submit(), form.submit()])
  expect(asked(GIVE)).toEqual([
    { fid: '15', mark_id: '903', price: 10, min_price: 15, hour: 24, services_type: [1, 3] },
  ])
  expect(heard).toEqual(['pages/home/home'])
})

test('a coupon whose answer is lost is not given twice, also on a page that is opened anew and after a long talk', async () => {
  const { form, open, messages, answers, asked } = await openCoupon()
  answers[GIVE] = silence
  await form.submit()
  expect([asked(GIVE).length, form.isBusy]).toEqual([1, false])
  messages.push({ mid: 9, type: 8, from: lea.id, to: 15 })
  for (let mid = 10; mid < 60; mid++) messages.push({ mid, type: 1, from: lea.id, to: 15 })
  await (await open()).submit()
  expect([asked(GIVE).length, told()]).toEqual([1, '赠送成功'])
  expect(storage.get('formDraft_coupon_903')).toBeUndefined()
})

async function openReward(proposed = 1) {
  signIn()
  const purse = { money: 5 }
  const gifts = [
    { id: 1, name: '茶', price: 5, is_select: proposed },
    { id: 2, name: '花', price: '6', is_select: 0 },
  ]
  const service = fakeService({
    'user/Bill/purse': () => ({ data: purse }),
    [GIFTS]: () => ({ data: gifts }),
    [MESSAGES]: { data: {} },
  })
  const speaker = { id: 15, nickname: '', headimg: '', identity_id: 0 }
  const room = { mark_id: '903', userinfo: speaker, to_userinfo: { ...speaker, id: 27 } }
  const given = vi.fn()
  async function open() {
    const reward = await openPageWith('pages/module_utterance/chat', () => useReward(room, given))
    await reward.open()
    return reward
  }
  return { reward: await open(), open, purse, gifts, given, ...service }
}

test('whoever leaves the chat while a gift is on its way, and gives again, pays once', async () => {
  const { reward, open, purse, answers, asked } = await openReward()
  purse.money = 100
  let answer = (_: object) => {}
  answers[ORDER] = () => new Promise((resolve) => (answer = resolve))
  const first = reward.give()
  await settled()
  await pages.back()
  const anew = await open()
  const second = anew.give()
  answer({ code: 1 })
  await Promise.all([first, second])
  expect([asked(ORDER).length, anew.isOpen, told()]).toEqual([1, false, '答谢成功'])
})

test('whoever has chosen no gift hears from the service what is missing', async () => {
  const { reward, answers } = await openReward(0)
  answers[ORDER] = { code: 0, msg: '请选择礼物' }
  await reward.give()
  expect(told()).toBe('请选择礼物')
})

test('a gift costs no more than one has; what was chosen stays while the coins are bought', async () => {
  const { reward, purse, gifts, given, asked } = await openReward()
  expect(reward.chosen?.name).toBe('茶')
  reward.chosenId = 2
  await reward.give()
  expect([reward.isShort, asked(ORDER).length]).toEqual([true, 0])

  reward.recharge()
  purse.money = 6
  reward.isRecharging = false
  await Promise.all([reward.give(), reward.give()])
  expect(asked(ORDER)).toEqual([{ mark_id: '903', gifts_id: 2, number: 1 }])
  expect([reward.isOpen, given.mock.calls.length, told()]).toEqual([false, 1, '答谢成功'])

  gifts[0].is_select = 0
  await reward.open()
  expect(reward.chosen?.name).toBe('花')
  gifts[1].is_select = 1
  const opening = reward.open()
  reward.chosenId = 1
  await opening
  expect(reward.chosen?.name).toBe('茶')
  events.emit('tuichuToken', {})
  expect(reward.isOpen).toBe(false)
})
