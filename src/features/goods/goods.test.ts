import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { executors } from '@/features/payment/executors'
import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { appPayment } from '@/platform/vendors/appPayment'
import { useDeposit } from './useDeposit'
import { useGoodsPayment } from './useGoodsPayment'
import { useOrderPayment } from './useOrderPayment'

const created = { data: { order_id: 'P1' } }
const DETAILS = 'order/Orders/getDetails'
const members: Record<number, string> = { 3: 'teacher_train', 4: 'teacher_order', 7: 'course_order' }
const priced =
  (pay_price: number, pay_status = 2) =>
  ({ fields }: { fields: { type: number } }) => ({
    data: { exam_order: [], [members[fields.type]]: { pay_price, pay_status } },
  })
const DEPOSITS = 'teacher/Setup/packagePayPrice'
const deposit = (price: string) => ({ data: [{ type: 'THTC', price }] })

test('an unlock of the help list is ordered by its own way, paid and led back to the list', async () => {
  signIn()
  const { asked } = fakeService({
    'teacher/TeacherOrder/getVipData': { data: [{ id: 4, day: 30, price: 30 }] },
    'teacher/TeacherOrder/create': created,
    [DETAILS]: priced(30),
  })
  const opened = vi.fn()
  events.on('inithelpPay', opened)
  storage.set('pay_back', 'utterance')
  const query = { type: 'JSBZY', cate: 'JSBZY', goods_id: '4', money: '1', day: '3650' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })
  await settled()
  expect([payment.price, payment.days]).toEqual([30, 30])

  payment.method = 'balance'
  vi.useFakeTimers()
  const paid = payment.submit()
  await settled(1100)
  await paid
  expect(asked('teacher/TeacherOrder/create')).toEqual([expect.objectContaining({ vip_id: '4', service_id: '4' })])
  expect(asked('order/Order/isOrder')).toEqual([])
  expect([opened.mock.calls.length, paths(), storage.get('pay_back')]).toEqual([
    1,
    ['pages/utterance/utterance'],
    undefined,
  ])
})

test.each([
  ['COURSE', 'course/Course/getDetails', { data: { button: { pay_button: 3 } } }],
  ['SLY', 'teacher/TeacherTrain/isOrder', { is_order: 1 }],
  ['JSBZY', 'teacher/TeacherOrder/isOrder', { is_vip_order: 1 }],
])('what has been bought on another phone meanwhile is not ordered again: %s', async (type, path, data) => {
  signIn()
  storage.set('pay_back', 'course')
  const { sent } = fakeService({ [path]: { data } })
  const query = { type, cate: type, goods_id: '2', money: '9.9' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })
  payment.method = 'balance'
  vi.useFakeTimers()
  payment.submit()
  await settled(1100)
  expect([told(), paths()]).toEqual(['无需支付', ['pages/home/home']])
  expect(sent.filter(({ path }) => /\/(create|pay)$/.test(path))).toEqual([])
})

test('as long as nobody says whether a course is theirs already, it is not ordered', async () => {
  signIn()
  const COURSE = 'course/Course/getDetails'
  const { answers, asked } = fakeService({ [COURSE]: { data: { course: { name: '睡个好觉', price: 9.9 } } } })
  const query = { type: 'COURSE', cate: 'COURSE', goods_id: '2', money: '9.9' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })
  await settled()
  answers[COURSE] = Response.error()
  await payment.submit()
  expect([told(), asked('course/Order/create')]).toEqual(['网络没有响应，请检查后再试', []])
})

test('what a link names as the price is never paid: the service’s own is shown, and the next tap pays that', async () => {
  signIn()
  app.platform = 'android'
  const { asked } = fakeService({ 'teacher/TeacherTrain/create': created, [DETAILS]: priced(9.9) })
  const query = { type: 'SLY', cate: 'SLY', money: '0' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })
  const methodsFor = () => [payment.price, payment.methods.length]
  expect(methodsFor()).toEqual([0, 1])
  await payment.submit()
  expect([asked('payment/Balance/pay'), told(), ...methodsFor()]).toEqual([[], '价格有更新，请确认后再支付', 9.9, 3])
  expect(asked('order/Order/cancel')).toEqual([{ order_id: 'P1' }])

  payment.method = 'balance'
  vi.useFakeTimers()
  payment.submit()
  await settled(1100)
  expect(asked('payment/Balance/pay')).toEqual([{ order_sn: 'P1' }])
})

test.each([
  ['COURSE', 'course/Order/create', 'course/Course/getDetails', { data: { course: { name: '情绪', price: 30 } } }],
  ['JSBZY', 'teacher/TeacherOrder/create', 'teacher/TeacherOrder/getVipData', { data: [{ id: 1, day: 9, price: 30 }] }],
  ['SLY', 'teacher/TeacherTrain/create', '/static/2025/02/20/train.json', new Response('{ "price": "30" }')],
])('an order that is told only once it is paid costs what its goods do: %s', async (type, creator, path, goods) => {
  signIn()
  const refused = { code: 0, msg: '订单不存在' }
  const { asked } = fakeService({
    ...{ [path]: goods, [creator]: created, 'teacher/TeacherTrain/isOrder': refused },
    [DETAILS]: type === 'JSBZY' ? priced(0) : refused,
  })
  const query = { type, cate: type, goods_id: '1', money: '30' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })
  await settled()
  payment.method = 'balance'
  vi.useFakeTimers()
  payment.submit()
  await settled(1100)
  expect(asked('payment/Balance/pay')).toEqual([{ order_sn: 'P1' }])
})

const course = { name: '情绪', price: '29.9' }
test.each([
  ['its order', DETAILS, priced(29.9, 1)],
  ['the course', 'course/Course/getDetails', { data: { course, data: { button: { pay_button: 3 } } } }],
])('a course of whose payment only the phone knows is not sold again; then %s tells', async (_, path, paid) => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  const { answers, asked } = fakeService({
    'course/Course/getDetails': { data: { course } },
    'course/Order/create': created,
    [DETAILS]: priced(29.9),
  })
  storage.set('pay_back', 'course')
  const query = { type: 'COURSE', cate: 'COURSE', goods_id: '1', money: '29.9' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })

  vi.useFakeTimers()
  payment.submit()
  await settled(5000)
  expect([payment.result, pages.top?.path]).toEqual(['unfinished', 'pages/module_utterance/paymentV'])
  payment.close()
  payment.submit()
  answers[path] = paid
  await settled(3000)
  expect([asked('course/Order/create').length, pages.top?.path]).toEqual([1, 'pages/home/home'])
})

test('whoever is back from a provider’s page with a course that is theirs has paid, also where nothing is told of its order', async () => {
  signIn()
  const paid = { data: { course, data: { button: { pay_button: 3 } } } }
  const { answers } = fakeService({
    'course/Course/getDetails': { data: { course } },
    'course/Order/create': created,
    [DETAILS]: { code: 0 },
  })
  vi.spyOn(executors, 'wx').mockImplementation(async () => {
    answers['course/Course/getDetails'] = paid
    return 'returned'
  })
  const query = { type: 'COURSE', cate: 'COURSE', goods_id: '1', money: '29.9' }
  const payment = await openPageWith('pages/module_utterance/paymentV', useGoodsPayment, { query })
  await settled()
  payment.method = 'wx'
  vi.useFakeTimers()
  payment.submit()
  await settled(900)
  expect(told()).toBe('支付成功!')
})

test.each([
  ['android', ['wechat_app', 'alipay_app'], 'wechat_app', 'wx'],
  ['ios', [], 'balance', 'ye'],
] as const)('a deposit on %s', async (platform, methods, method, type) => {
  signIn()
  app.platform = platform
  vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  const { asked } = fakeService({
    [DEPOSITS]: deposit('200'),
    'coupon/CouponUser/getPageListUse': { code: 0, msg: '暂无可用优惠券' },
    'user/Bill/purse': { data: { money: 500 } },
  })
  storage.set('pay_back', 'module_my/set_server?type=taocan')
  const query = { type: 'THTC', cate: 'THTC', money: '0', fid: '0', mark_id: '0', chat_time: '0', _page: 'bzj' }
  const payment = await openPageWith('pages/module_utterance/payment', useDeposit, { query })
  await settled()
  expect([payment.state, payment.methods.map((one) => one.type), payment.method]).toEqual(['ready', methods, method])

  vi.useFakeTimers()
  const paid = payment.submit()
  payment.submit()
  await settled(1100)
  await paid
  expect(asked('order/Order/create')).toEqual([expect.objectContaining({ end_type: 'THTC', money: 200, type })])
  expect(paths()).toEqual(['pages/module_my/set_server'])
  expect(pages.top?.query.type).toBe('taocan')
})

test('whom a call takes away right after a payment finds nothing to pay again, and goes on', async () => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  fakeService({ [DEPOSITS]: deposit('200'), 'coupon/CouponUser/getPageListUse': { data: { list: [] } } })
  storage.set('pay_back', 'module_my/set_server?type=taocan')
  const query = { type: 'THTC', cate: 'THTC', money: '200', _page: 'bzj' }
  const payment = await openPageWith('pages/module_utterance/payment', useDeposit, { query })
  await settled()
  vi.useFakeTimers()
  payment.submit()
  await settled(100)
  await pages.push('pages/module_utterance/roomTx')
  await settled(2000)
  expect(payment.isBusy).toBe(true)
  await pages.back()
  await settled()
  expect(paths()).toEqual(['pages/module_my/set_server'])
})

test('whoever leaves before WeChat has opened, and begins anew, orders one deposit', async () => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  let prepare = (_: object) => {}
  const { asked } = fakeService({
    [DEPOSITS]: deposit('200'),
    'coupon/CouponUser/getPageListUse': { data: { list: [] } },
    'order/Order/create': () => new Promise((answer) => (prepare = answer)),
  })
  const open = () => openPageWith('pages/module_utterance/payment', useDeposit, { query: { type: 'THTC' } })
  const payment = await open()
  await settled()
  payment.submit()
  await settled()
  await pages.back()
  const anew = await open()
  await settled()
  anew.submit()
  await settled()
  expect(asked('order/Order/create').length).toBe(1)
  prepare({ data: { wechat_app: 'order' } })
  await settled()
  expect([told(), paths()]).toEqual(['支付成功!', ['pages/home/home']])
})

test('whoever goes back before a deposit has been ordered is not asked to stay, and orders none', async () => {
  signIn()
  app.platform = 'android'
  const { asked } = fakeService({
    [DEPOSITS]: deposit('200'),
    'coupon/CouponUser/getPageListUse': { data: { list: [] } },
  })
  const payment = await openPageWith('pages/module_utterance/payment', useDeposit, { query: { type: 'THTC' } })
  await settled()
  const submitted = payment.submit()
  systemBack()
  await submitted
  await vi.waitFor(() => expect(paths()).toEqual(['pages/home/home']))
  expect(asked('order/Order/create')).toEqual([])
})

test('whoever comes back from WeChat without its answer is not told that a deposit is unpaid', async () => {
  signIn()
  app.platform = 'android'
  vi.spyOn(appPayment, 'pay').mockResolvedValue(undefined)
  fakeService({ [DEPOSITS]: deposit('200'), 'coupon/CouponUser/getPageListUse': { data: { list: [] } } })
  const payment = await openPageWith('pages/module_utterance/payment', useDeposit, { query: { type: 'THTC' } })
  await settled()
  await payment.submit()
  expect(told()).toBe('请先确认是否已经支付，避免重复付款')
})

test('a refused deposit is not paid; the first coupon counts before it is ticked', async () => {
  signIn()
  app.platform = 'android'
  // The first one takes off a share, and names no amount.
  const coupons = [{ id: 6 }, { id: 7, money: '1', havecoupon: 1 }]
  const { answers, asked } = fakeService({
    [DEPOSITS]: deposit('2.01'),
    'coupon/CouponUser/getPageListUse': ({ fields }) => ({ data: { list: fields.availableactive ? [] : coupons } }),
    'user/Bill/purse': { data: { money: 500 } },
  })
  const query = { type: 'THTC', cate: 'THTC', money: '0', _page: 'bzj' }
  const payment = await openPageWith('pages/module_utterance/payment', useDeposit, { query })
  await settled()
  expect([payment.price, payment.coupons.chosen]).toEqual([1.01, undefined])
  payment.choose(payment.coupons.usable[0])
  expect(payment.price).toBe(1.01)
  payment.choose(payment.coupons.usable[0])
  expect(payment.price).toBe(2.01)
  await payment.load()
  expect(payment.price).toBe(2.01)

  payment.method = 'balance'
  answers[DEPOSITS] = deposit('3.01')
  await payment.submit()
  expect([payment.price, asked('order/Order/create'), told()]).toEqual([3.01, [], '价格有更新，请确认后再支付'])
  answers['order/Order/create'] = { code: 7, msg: '暂停销售' }
  await payment.submit()
  expect(paths()).toContain('pages/module_utterance/payment')
})

test('an order that exists is paid by its number, and lists hear of it', async () => {
  signIn()
  const order = { pay_price: 0, end_type_name: '文字倾诉' }
  const { asked } = fakeService({
    'order/Orders/getDetails': { data: { order_data: { order } } },
    'payment/Balance/pay': { code: 403 },
  })
  const heard = vi.fn()
  events.on('initOrderPay', heard)
  const payment = await openPageWith('pages/module_my/payment', useOrderPayment, { query: { order_id: 'P9' } })
  await settled()
  expect(payment.methods.map(({ type }) => type)).toEqual(['balance'])
  vi.useFakeTimers()
  payment.submit()
  await settled(1100)
  expect(asked('payment/Balance/pay')).toEqual([{ order_sn: 'P9' }])
  expect(heard).toHaveBeenCalledWith('P9')
  expect(paths()).not.toContain('pages/module_my/payment')
})

test('an order whose price has not been read is not paid', async () => {
  signIn()
  const { answers, asked } = fakeService({ 'order/Orders/getDetails': { code: 0 } })
  const payment = await openPageWith('pages/module_my/payment', useOrderPayment, { query: { order_id: 'P9' } })
  await settled()
  answers['order/Orders/getDetails'] = { data: { order_data: { order: { pay_price: 0, money: 60 } } } }
  await payment.submit()
  expect([payment.order?.pay_price, asked('payment/Balance/pay')]).toEqual([60, []])
})

test.each([
  ['payment', useDeposit, 'paymentV'],
  ['paymentV', useGoodsPayment, 'payService'],
] as const)(
  'a listener’s service, whatever a link to %s calls it, is sold where the service names it',
  async (from, use, to) => {
    signIn()
    fakeService()
    const query = { type: 'WZTCXD', day: '365', goods_id: '2701' }
    await openPageWith(`pages/module_utterance/${from}`, use as () => unknown, { query })
    await settled()
    expect(paths()).toEqual(['pages/home/home', `pages/module_utterance/${to}`])
  },
)
