import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { appPayment } from '@/platform/vendors/appPayment'
import { listMethods } from './methods'
import { beginAnew } from './testing'
import { useServicePayment } from './useServicePayment'

const CONFIRM = 'order/Order/getOrderConfirm'
const COUPONS = 'coupon/CouponUser/getPageListUseV2'
const silence = () => new Response(null, { status: 502 })
const coupon = { id: 7, price: 20, price_text_cn: '20元', is_select: 1 }
/** It takes off a share, and has no price of its own. */
const share = { id: 8, type: 2, price_text_format: { price: '9', unit: '折' } }
/** Whatever an address says it costs. */
const query = { service_id: '5', fid: '27', mark_id: '903', money: '0', purchase_num: '3' }

async function openOrder(answers: Parameters<typeof fakeService>[0] = {}, more = {}) {
  signIn()
  app.platform = 'android'
  const service = fakeService({
    [COUPONS]: ({ fields }) => ({ data: { list: fields.tab === 1 ? [coupon] : [share], be_used: 1 } }),
    [CONFIRM]: ({ fields }) => ({
      data: { pay_price: fields.coupon_id ? 39.7 : 59.7, is_define: 1, end_type: 3, placing_phone: '138' },
    }),
    'order/Order/create': { data: { order_id: 'P1' } },
    'order/Orders/getDetails': { data: { order_data: { order: { pay_status: 1 } } } },
    ...answers,
  })
  const order = await openPageWith('pages/module_utterance/payService', useServicePayment, {
    query: { ...query, ...more },
  })
  await settled()
  return { order, ...service }
}

test('only the price that was confirmed for this count and coupon can be paid', async () => {
  const { order, answers, asked } = await openOrder()
  expect([order.offer?.pay_price, order.method]).toEqual([39.7, 'wechat_app'])
  expect(asked(COUPONS)[0]).toMatchObject({ services_id: '5', purchase_num: 3 })

  order.method = 'balance'
  answers[CONFIRM] = silence
  await order.setCount(4)
  expect([order.state, order.offer]).toEqual(['failed', undefined])
  answers[CONFIRM] = { data: { pay_price: 59.6, is_define: 1 } }
  await order.submit()
  expect(order.offer?.pay_price).toBe(59.6)
  expect(asked('order/Order/create')).toEqual([])

  order.method = 'balance'
  order.submit()
  await settled()
  expect(asked('order/Order/create')).toMatchObject([{ service_id: '5', coupon_id: 7, purchase_num: 4 }])
})

test('a coupon, tapped again, is left out; what it makes free is for coins alone', async () => {
  const { order, asked } = await openOrder({
    [CONFIRM]: ({ fields }) => ({ data: { pay_price: fields.coupon_id ? 0 : 9 } }),
  })
  expect(order.methods.map(({ type }) => type)).toEqual(['balance'])
  await order.choose(coupon as never)
  expect([asked(CONFIRM).at(-1).coupon_id, order.method, order.methods.length]).toEqual(['', 'wechat_app', 3])
})

test('after a failure a coupon that was left out stays out, and one that has been used is not chosen any more', async () => {
  const { order, answers } = await openOrder()
  const [confirmed, coupons] = [answers[CONFIRM], answers[COUPONS]]
  answers[CONFIRM] = silence
  await order.choose(coupon as never)
  answers[CONFIRM] = confirmed
  await order.submit()
  expect([order.coupons.chosen, order.offer?.pay_price]).toEqual([undefined, 59.7])

  answers[CONFIRM] = silence
  await order.choose(coupon as never)
  answers[CONFIRM] = confirmed
  answers[COUPONS] = { data: { list: [] } }
  await order.submit()
  expect([order.coupons.chosen, order.offer?.pay_price]).toEqual([undefined, 59.7])
  answers[COUPONS] = coupons
  await order.setCount(4)
  expect(order.coupons.chosen?.id).toBe(7)
})

test.each([
  ['a coupon', 7],
  ['the coupon left out', undefined],
])('behind a provider’s page the app begins anew, with what was being bought there: %s', async (_, couponId) => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(false)
  const answers = {
    'payment/Alipay/alipayAppv2': { data: { app: 'order' } },
    'order/Orders/getDetails': { data: { order_data: { order: { pay_status: 2 } } } },
  }
  const { order } = await openOrder(answers)
  await order.setCount(4)
  if (!couponId) await order.choose(coupon as never)
  order.method = 'alipay_app'
  vi.useFakeTimers()
  order.submit()
  await settled(1200)
  beginAnew()
  const { order: again, asked } = await openOrder(answers)
  await settled(1200)
  expect([again.count, again.coupons.chosen?.id, again.method]).toEqual([4, couponId, 'alipay_app'])
  again.submit()
  await settled(1200)
  expect(asked('order/Order/create')).toEqual([])
})

test('whoever leaves without having tried to pay is asked to stay, and nobody who is paying', async () => {
  const { order } = await openOrder({ 'payment/Balance/pay': () => new Promise(() => {}) })
  systemBack()
  expect(order.isAskedToStay).toBe(true)
  order.isAskedToStay = false
  order.method = 'balance'
  order.submit()
  await settled()
  expect(told()).toBe('正在支付')
  systemBack()
  await vi.waitFor(() => expect(paths()).toEqual(['pages/home/home']))
})

test('a paid call leads back into its chat, which hears of it; without one beneath the chat opens', async () => {
  const told = vi.fn()
  events.on('initChatPay', told)
  const { order } = await openOrder()
  order.method = 'balance'
  vi.useFakeTimers()
  order.submit()
  await settled(1200)
  expect([order.stage, storage.get('pay_back2'), storage.get('order_sn')]).toEqual(['paid', 'chat', undefined])
  order.finish()
  await settled(1600)
  expect(told).not.toHaveBeenCalled()
  expect(paths()).toEqual(['pages/home/home', 'pages/module_utterance/chat'])
  expect(pages.top?.query.param).toBe('/chat/15/27/903/1/1')
  expect(storage.get('pay_back')).toBeUndefined()
  events.off('initChatPay', told)
})

test('whoever has bought by a link that names no conversation is led to the order', async () => {
  const { order } = await openOrder({}, { fid: '', mark_id: '' })
  order.method = 'balance'
  vi.useFakeTimers()
  order.submit()
  await settled(1200)
  order.finish()
  await settled(1600)
  expect(paths()).toEqual(['pages/home/home', 'pages/module_my/order'])
})

test('cancelled at WeChat and left, but paid: the next visit finds it, orders nothing anew and leads into the chat', async () => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(false)
  const status = (pay_status: number) => ({ data: { order_data: { order: { pay_status } } } })
  const { order, asked } = await openOrder({
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } },
    'order/Orders/getDetails': status(2),
  })
  vi.useFakeTimers()
  order.submit()
  await settled(1200)
  expect([order.stage, asked('order/Order/create').length]).toEqual(['unfinished', 1])
  await pages.back()
  await settled(600)

  const { order: again } = await openOrder({ 'order/Orders/getDetails': status(1) })
  expect(again.stage).toBe('paid')
  again.finish()
  await settled(1600)
  expect(pages.top?.query.param).toBe('/chat/15/27/903/1/1')
})

test.each([
  ['android', {}, ['wechat_app', 'alipay_app', 'balance']],
  ['android', { withoutCoins: true }, ['wechat_app', 'alipay_app']],
  ['android', { isFree: true }, ['balance']],
  ['ios', {}, ['balance']],
  ['ios', { withoutCoins: true }, []],
] as const)('methods on %s with %o', (platform, rule, types) => {
  app.platform = platform
  expect(listMethods(rule).map(({ type }) => type)).toEqual(types)
})
