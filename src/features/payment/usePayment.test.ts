import { expect, test, vi } from 'vitest'
import { ben, confirm, fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { leaveAccount } from '@/common/user/leave'
import { setForeground } from '@/platform/app'
import { events } from '@/platform/events'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { appPayment } from '@/platform/vendors/appPayment'
import { executors } from './executors'
import { readOrderStatus } from './orderStatus'
import { type PaySheet, usePayment } from './usePayment'

const PAY = 'payment/Balance/pay'
const DETAILS = 'order/Orders/getDetails'
const silence = () => new Response(null, { status: 502 })
const status = (pay_status: number) => ({ data: { order_data: { order: { pay_status } } } })

interface Fields {
  service_id: number
  coupon_id?: number
  client_id?: string
}
const text: Fields = { service_id: 1, client_id: 'c1' }

/** A sheet whose orders are called P1, P2 … Time stands still until it is moved. */
async function openSheet(
  answers: Parameters<typeof fakeService>[0] = {},
  more: Partial<PaySheet<Fields>> = { isChecked: true, readStatus: readOrderStatus },
) {
  if (!$user.token) signIn()
  const service = fakeService(answers)
  const placed: Fields[] = []
  const sheet = await openPageWith('pages/module_utterance/payService', () =>
    usePayment<Fields>({
      name: 'text',
      placeOrder: async (fields) => ({ order_sn: `P${placed.push(fields)}`, payTWtype: 2 }),
      ...more,
    }),
  )
  vi.useFakeTimers()
  const paid = () => service.asked(PAY).map(({ order_sn }) => order_sn)
  return { ...sheet, ...service, placed, paid }
}

test('two taps are one order and one payment, and the sheet is busy until the result has been seen', async () => {
  const { pay, stage, placed, paid } = await openSheet({ [DETAILS]: status(1) })
  pay('balance', text)
  pay('balance', text)
  expect(stage.value).toBe('paying')
  await settled(900)
  expect(stage.value).toBe('checking')
  await settled(200)
  expect(stage.value).toBe('paid')
  await pay('balance', text)
  expect([placed.length, paid()]).toEqual([1, ['P1']])
})

test('coins whose answer is lost are asked about at once, until the service says how it stands', async () => {
  const { pay, stage, answers, asked } = await openSheet({ [PAY]: silence, [DETAILS]: silence })
  pay('balance', text)
  await settled(7000)
  expect(stage.value).toBe('checking')
  expect(asked(DETAILS).length).toBe(3)
  answers[DETAILS] = status(1)
  await settled(4500)
  expect(stage.value).toBe('paid')
  expect(storage.get('openPayments')).toBeUndefined()
})

test('a service that does not say how an order stands has not said that it is unpaid', async () => {
  const refused = { code: 406, msg: '稍后' }
  const { pay, stage, close, answers, placed, paid } = await openSheet({ [PAY]: silence, [DETAILS]: refused })
  pay('balance', text)
  await settled(8000)
  expect([stage.value, told()]).toEqual(['ready', '还没有收到支付结果，请再试一次，不会重复扣款'])
  Object.assign(answers, { [PAY]: { code: 403 }, [DETAILS]: status(1) })
  pay('balance', text)
  await settled(1200)
  expect([stage.value, placed.length, paid()]).toEqual(['paid', 1, ['P1', 'P1']])

  vi.spyOn(appPayment, 'pay').mockResolvedValueOnce(true).mockResolvedValueOnce(false)
  Object.assign(answers, { 'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } }, [DETAILS]: refused })
  for (const [method, result] of [
    ['wechat_app', 'paid'],
    ['balance', 'paid'],
    ['wechat_app', 'unfinished'],
  ] as const) {
    close()
    pay(method, text)
    await settled(8000)
    expect(stage.value, method).toBe(result)
  }
})

test('without a check the next tap pays the same order, and another wish is another order', async () => {
  const onPaid = vi.fn()
  const { pay, answers, placed, paid } = await openSheet({ [PAY]: silence }, { onPaid })
  await pay('balance', text)
  expect(told()).toContain('不会重复扣款')
  answers[PAY] = { code: 403 }
  expect(await pay('balance', { ...text, client_id: 'c2' })).toBe('free')
  expect([paid(), onPaid.mock.calls.length]).toEqual([['P1', 'P1'], 1])

  await pay('balance', { service_id: 2 })
  expect([placed.length, paid().at(-1)]).toEqual([2, 'P2'])
})

test('a coupon that is gone since the order was paid does not make it another order', async () => {
  const onPaid = vi.fn()
  const sheet = { readStatus: readOrderStatus, onPaid }
  const { pay, answers, placed, paid } = await openSheet({ [PAY]: silence, [DETAILS]: status(1) }, sheet)
  await pay('balance', { ...text, coupon_id: 7 })
  Object.assign(answers, { [PAY]: {} })
  await pay('balance', text)
  expect([placed.length, paid(), onPaid.mock.calls.length]).toEqual([1, ['P1'], 1])
})

test('with too few coins the order waits for the recharge; one that is refused is given up', async () => {
  const { pay, stage, answers, paid } = await openSheet({ [PAY]: { code: 402 }, [DETAILS]: status(1) })
  const run = pay('balance', text)
  await settled()
  confirm()
  await settled(600)
  await run
  expect(paths().at(-1)).toBe('pages/module_my/skype')
  expect(stage.value).toBe('ready')

  answers[PAY] = { code: 0, msg: '订单已关闭' }
  await pay('balance', text)
  expect([stage.value, told()]).toEqual(['ready', '订单已关闭'])
  answers[PAY] = {}
  pay('balance', text)
  await settled(1200)
  expect([stage.value, paid()]).toEqual(['paid', ['P1', 'P1', 'P2']])
})

test('cancelled at WeChat, but paid: the late notice turns the open result', async () => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(false)
  const { pay, stage, answers } = await openSheet({
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } },
    [DETAILS]: status(2),
  })
  pay('wechat_app', text)
  await settled(1200)
  expect(stage.value).toBe('unfinished')
  events.emit('payService_pay', { type: 'pay', msg: 'ok' })
  await settled()
  expect(stage.value).toBe('unfinished')
  answers[DETAILS] = status(1)
  events.emit('payService_pay', { type: 'pay', msg: 'ok' })
  await settled()
  expect(stage.value).toBe('paid')
})

test('what WeChat reports as paid has three seconds to reach the service', async () => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(true)
  const { pay, stage, answers } = await openSheet({
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } },
    [DETAILS]: status(2),
  })
  pay('wechat_app', text)
  await settled(2500)
  expect(stage.value).toBe('checking')
  answers[DETAILS] = status(1)
  await settled(1700)
  expect(stage.value).toBe('paid')
})

test('who comes back from WeChat without its answer is not told that it failed before the service says so', async () => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(undefined)
  const onPaid = vi.fn()
  const { pay, answers } = await openSheet(
    { 'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } }, [DETAILS]: status(2) },
    { readStatus: readOrderStatus, onPaid },
  )
  pay('wechat_app', text)
  await settled(1500)
  answers[DETAILS] = status(1)
  await settled(700)
  expect([told(), onPaid.mock.calls.length]).toEqual([undefined, 1])
})

test('who was told that it failed because WeChat opened so late, and pays there all the same, reads so once they are back', async () => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(undefined)
  let leadOn = () => {}
  const onPaid = vi.fn(() => new Promise<void>((done) => (leadOn = done)))
  const { pay, stage, answers } = await openSheet(
    { 'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } }, [DETAILS]: status(2) },
    { readStatus: readOrderStatus, onPaid },
  )
  pay('wechat_app', text)
  await settled(4000)
  expect([stage.value, told()]).toEqual(['ready', '支付失败，请重新支付'])
  setForeground(false)
  answers[DETAILS] = status(1)
  setForeground(true)
  await settled()
  expect(onPaid).toHaveBeenCalledOnce()
  // The next tap would buy the same once more.
  expect(stage.value).not.toBe('ready')
  leadOn()
  await settled()
  expect(stage.value).toBe('ready')
})

test('whoever leaves while coins are on their way is not held up, and reads wherever they are that they have paid', async () => {
  let answer = (_: object) => {}
  const { pay } = await openSheet({ [PAY]: () => new Promise((done) => (answer = done)), [DETAILS]: status(1) })
  pay('balance', text)
  await settled()
  expect(told()).toBe('正在支付')
  await pages.back()
  await settled(700)
  expect([told(), dialog.value]).toEqual([undefined, undefined])
  answer({})
  await settled()
  expect(dialog.value).toMatchObject({ title: '支付成功' })
  expect(storage.get('openPayments')).toBeUndefined()
})

test('whoever leaves before WeChat has opened, and pays there all the same, reads that they have paid', async () => {
  let report = (_: boolean) => {}
  vi.spyOn(appPayment, 'pay').mockReturnValue(new Promise((resolve) => (report = resolve)))
  const { pay, answers } = await openSheet({
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } },
    [DETAILS]: status(2),
  })
  pay('wechat_app', text)
  await pages.back()
  await settled(10_000)
  answers[DETAILS] = status(1)
  report(true)
  await settled()
  expect(dialog.value).toMatchObject({ title: '支付成功' })
})

test('whoever leaves while coins are on their way and comes back is asked for nothing before they have arrived', async () => {
  let answer = (_: object) => {}
  const left = await openSheet({ [PAY]: () => new Promise((done) => (answer = done)) })
  left.pay('balance', text)
  await settled()
  const { stage, answers } = await openSheet({ [DETAILS]: status(2) })
  await settled(5000)
  expect(stage.value).toBe('checking')
  answers[DETAILS] = status(1)
  answer({})
  await settled()
  expect([stage.value, dialog.value]).toEqual(['paid', undefined])
})

test('after a log-out nothing of the attempt reaches the next person', async () => {
  let report = (_: boolean) => {}
  vi.spyOn(appPayment, 'pay').mockReturnValue(new Promise((resolve) => (report = resolve)))
  const { pay, stage, asked, placed } = await openSheet({
    'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } },
  })
  pay('wechat_app', text)
  await settled()
  leaveAccount()
  signIn(ben, 'other')
  expect([stage.value, storage.get('openPayments')]).toEqual(['ready', undefined])
  report(true)
  await settled(5000)
  expect([stage.value, asked(DETAILS)]).toEqual(['ready', []])
  pay('wechat_app', text)
  await settled()
  expect(placed.length).toBe(2)
})

test('what was left unpaid is paid later, wherever that is; once a page has shown it as paid, the same can be bought again', async () => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(false)
  const orders: string[] = []
  const placeOrder = async () => ({ order_sn: `P${orders.push('text')}`, payTWtype: 2 }) as const
  const sheet = { isChecked: true, readStatus: readOrderStatus }
  const answers = { 'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } }, [DETAILS]: status(2) }
  const first = await openSheet(answers, { ...sheet, placeOrder })
  first.pay('wechat_app', text)
  await settled(1200)
  expect(first.stage.value).toBe('unfinished')
  await pages.back()

  const order = { ...sheet, name: 'order P1', placeOrder: async () => ({ order_sn: 'P1', payTWtype: 2 }) as const }
  const inList = await openSheet({ ...answers, [DETAILS]: status(1) }, order)
  inList.pay('balance', text)
  await settled(1200)
  expect(inList.stage.value).toBe('paid')
  await pages.back()

  const again = await openSheet({ [DETAILS]: status(1) }, { ...sheet, placeOrder })
  await settled(1200)
  expect([again.stage.value, orders.length]).toEqual(['ready', 1])
  again.pay('balance', text)
  await settled(1200)
  expect([again.stage.value, again.paid()]).toEqual(['paid', ['P2']])
})

test('an order that was closed meanwhile is not paid any more: one tap buys the same anew', async () => {
  signIn()
  const left = { order_sn: 'P7', payTWtype: 2, method: 'balance', since: Date.now(), isTold: true } as const
  storage.set('openPayments', { text: { ...left, request: JSON.stringify({ service_id: 1 }) } })
  const { pay, paid } = await openSheet({
    [DETAILS]: { data: { order_data: { order: { pay_status: 2, status_code: 0 } } } },
  })
  await settled()
  pay('balance', text)
  await settled()
  expect(paid()).toEqual(['P1'])
})

test('a page that was reloaded in the middle asks for its result before it offers to pay again', async () => {
  signIn()
  storage.set('openPayments', {
    text: { order_sn: 'P7', payTWtype: 2, request: '{}', method: 'balance', since: Date.now() },
  })
  const { stage, asked } = await openSheet({ [DETAILS]: status(1) })
  await settled()
  expect([stage.value, asked(DETAILS)[0].order_id]).toEqual(['paid', 'P7'])
})

test('back from a provider’s page the sheet asks what was paid there, and until then the next tap pays the same order', async () => {
  const wx = vi.spyOn(executors, 'wx').mockResolvedValue('returned')
  const onPaid = vi.fn()
  const { pay, stage, answers, placed } = await openSheet(
    { [DETAILS]: status(2) },
    { readStatus: readOrderStatus, onPaid },
  )
  pay('wx', text)
  await settled(4000)
  expect([stage.value, told(), onPaid.mock.calls.length]).toEqual(['ready', '支付失败，请重新支付', 0])
  answers[DETAILS] = status(1)
  pay('wx', text)
  await settled(700)
  expect([placed.length, wx.mock.calls.length, onPaid.mock.calls.length]).toEqual([1, 2, 1])
})

test.each([
  ['is not bought again in another way when it was paid after all', status(1), 1],
  ['keeps nobody from buying when the service does not say how it stands', { code: 406 }, 2],
  ['is unpaid while it can be paid', { data: { exam_order: { pay_status: 1, button: { payment: 1 } } } }, 2],
])('what was told as failed %s', async (_, answer, orders) => {
  vi.spyOn(appPayment, 'pay').mockResolvedValue(undefined)
  const onPaid = vi.fn()
  const { pay, answers, placed } = await openSheet(
    { 'payment/Wechat/wechatAppv2': { data: { wechatApp: 'order' } }, [DETAILS]: status(2) },
    { readStatus: readOrderStatus, onPaid },
  )
  pay('wechat_app', { ...text, coupon_id: 7 })
  await settled(4000)
  expect(told()).toBe('支付失败，请重新支付')
  answers[DETAILS] = answer
  await pay('balance', text)
  expect([placed.length, onPaid.mock.calls.length]).toEqual([orders, 1])
})
