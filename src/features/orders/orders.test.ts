import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { confirm, fakeService, lea, openPageWith, openStill, paths, settled, signIn, told } from '@/common/testing'
import { leaveAccount } from '@/common/user/leave'
import { setNetwork } from '@/platform/device/network'
import { events } from '@/platform/events'
import { dialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { beingPaid } from './beingPaid'
import { expireOrder } from './expiry'
import { partnerIn, profileOf, toCards } from './order'
import { restoreOrder } from './orderActions'
import { useEvaluation } from './useEvaluation'
import { useOrderDetails } from './useOrderDetails'
import { useOrderSearch } from './useOrderSearch'
import { useOrders } from './useOrders'
import { usePaySheet } from './usePaySheet'
import { useRefund } from './useRefund'

const LIST = 'order/Orders/getPageList'
const DETAILS = 'order/Orders/getDetails'
const CANCEL = 'order/Order/cancel'

const service = (order_id: string, more = {}) => ({
  type: 1,
  order_id,
  user_identity_id: 0,
  order_data: { order_id, user_id: 15, from_id: 27, mark_id: 903, status_code: 2, button: { complete: 1 }, ...more },
})
const unpaid = (order_id: string, pay_end_time_ms = 60_000) =>
  service(order_id, { status_code: 1, pay_end_time_ms, button: { payment: 1, cancel: 1 } })

async function openOrders(entries: object[], answers = {}, as = useOrders) {
  signIn()
  const opened = await openStill('pages/module_my/order', as, {
    [LIST]: { data: { list: entries, count: entries.length } },
    'order/Orders/getListTab': { data: [0, 1, 2].map((key) => ({ key, name: `T${key}` })) },
    ...answers,
  })
  await opened.page.orders.refresh()
  const card = (order_id: string) => opened.page.orders.items.find((one) => one.order_id === order_id)?.service
  const offer = (order_id: string, text: string, isUnpaid = false) => {
    const order = card(order_id)
    return (
      order &&
      opened.page.actions
        .offers(order, isUnpaid)
        .find((one) => one.text === text)
        ?.act()
    )
  }
  return { ...opened, card, offer }
}

test('each kind has its card; deposits have none, and what is too new for this app has neither part', () => {
  const cards = toCards([
    service('A') as never,
    service('B', { cate: 'THTC' }) as never,
    { type: 7, order_id: 'C', user_identity_id: 0, course_order: { product_name: '课程' } } as never,
    { type: 9, order_id: 'D', user_identity_id: 0 } as never,
  ])
  expect(cards.map(({ order_id, service, other }) => [order_id, Boolean(service), other && 1])).toEqual([
    ['A', true, undefined],
    ['C', false, 1],
    ['D', false, undefined],
  ])
})

test.each([
  ['the buyer sees the listener', { id: 15, identity_id: 0 }, false, 27, 1],
  ['the listener sees the buyer', { id: 27, identity_id: 1 }, false, 15, 0],
  ['a listener who has bought sees whom they bought from', { id: 15, identity_id: 1 }, true, 27, 1],
  ['a supervisor sees the listener who has bought', { id: 27, identity_id: 1 }, true, 15, 1],
] as const)('%s', (_, viewer, isBoughtByListener, id, auth) => {
  const [card] = toCards([{ ...service('A'), user_identity_id: isBoughtByListener ? 1 : 0 } as never])
  expect(partnerIn({ user_id: 15, from_id: 27 }, viewer)).toBe(id)
  expect(profileOf(card, viewer)).toEqual({ id, auth })
})

test('whoever sees among their orders that one is paid need not be told so at the next purchase', async () => {
  signIn()
  const left = { payTWtype: 2, request: '{}', method: 'wechat_app', since: Date.now() } as const
  storage.set('openPayments', { text: { ...left, order_sn: 'A0' }, call: { ...left, order_sn: 'B0' } })
  await openOrders([service('A0'), unpaid('B0')])
  expect(Object.keys(storage.get('openPayments') ?? {})).toEqual(['call'])
  await openStill(
    'pages/module_my/order_details',
    useOrderDetails,
    { [DETAILS]: { data: { order_data: { order: { order_id: 'B0', pay_status: 1 } } } } },
    { order_id: 'B0', type: 1 },
  )
  await settled()
  expect(storage.get('openPayments')).toBeUndefined()
})

test('an order that is being paid outlives its time; left unpaid it closes, and one that was paid never does', async () => {
  const pay_status = { value: 2 }
  const { card, asked } = await openOrders([unpaid('A1'), unpaid('B1')], {
    [DETAILS]: () => ({ data: { order_data: { order: { pay_status: pay_status.value } } } }),
  })
  beingPaid.add('A1')
  expireOrder('A1')
  expireOrder('B1')
  expireOrder('B1')
  await settled()
  expect(asked(CANCEL)).toEqual([{ order_id: 'B1', is_user_cancel: 0 }])
  expect([card('A1')?.status_code, card('B1')?.status_text]).toEqual([1, '交易关闭'])

  pay_status.value = 1
  beingPaid.release('A1')
  await settled()
  expect(asked(CANCEL)).toHaveLength(1)
  beingPaid.add('A1')
  expireOrder('A1')
  pay_status.value = 2
  beingPaid.release('A1')
  await settled()
  expect(asked(CANCEL)).toHaveLength(2)
})

test('the question whether to close keeps its order, and stays until that is closed', async () => {
  const { page, card, offer, answers, asked } = await openOrders([unpaid('A2'), unpaid('B2')], {
    [CANCEL]: () => new Response(null, { status: 502 }),
  })
  offer('A2', '取消', true)
  expireOrder('B2')
  await settled()
  await page.actions.confirmClosing()
  expect(page.actions.isClosingAsked).toBe(true)
  answers[CANCEL] = {}
  await page.actions.confirmClosing()
  expect(page.actions.isClosingAsked).toBe(false)
  expect(asked(CANCEL).at(-1)).toEqual({ order_id: 'A2', is_user_cancel: 1 })
  expect([card('A2')?.status_code, card('B2')?.status_code]).toEqual([0, 1])
})

test('a completed order leaves the tab of running ones, and elsewhere offers what comes next', async () => {
  const { page, card, offer, asked } = await openOrders([service('A3'), service('B3', { is_evaluate: 1 })])
  for (const id of ['A3', 'B3']) {
    offer(id, '确认完成')
    await settled()
    confirm()
    await settled()
  }
  expect(card('A3')).toMatchObject({
    status_text: '交易完成',
    bottom_left_tip: '',
    button: { complete: false, applyRefund: false, delete: true, evaluate: true },
  })
  expect(card('B3')?.button.evaluate).toBe(false)

  page.choose(2)
  await page.orders.refresh()
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect([page.form.tab, asked(LIST).at(-1).tab, page.tabs.length]).toEqual([2, 2, 3])
  const read = asked(LIST).length
  offer('A3', '确认完成')
  await settled()
  confirm()
  await settled()
  expect([card('A3'), asked(LIST).length]).toEqual([undefined, read])
})

test('what the other one has done shows at the next look, where the card stands; a dead button takes a refusal to learn it', async () => {
  const { page, card, offer, answers } = await openOrders([service('A16'), service('B16')])
  page.choose(2)
  await page.orders.refresh()
  const settledOrder = service('A16', { status_code: 4, status_text: '交易完成', button: { delete: 1 } })
  answers[LIST] = ({ fields }: { fields: { keyword?: string } }) => {
    const list = [fields.keyword ? settledOrder : service('B16')]
    return { data: { list, count: 1 } }
  }
  await pages.push('pages/module_my/about')
  await pages.back()
  await settled()
  expect(page.orders.items.map(({ order_id }) => order_id)).toEqual(['A16', 'B16'])
  expect(card('A16')).toMatchObject({ status_text: '交易完成', button: { delete: true } })

  answers[LIST] = { data: { list: [service('B16', { status_code: 7, button: {} })], count: 1 } }
  answers['order/Order/complete'] = { code: 0, msg: '该订单不能确认完成' }
  offer('B16', '确认完成')
  await settled()
  confirm()
  await settled()
  expect(card('B16')?.status_code).toBe(7)
})

test('an order whose deletion was carried out leaves the list, also when the answer was lost', async () => {
  const { card, offer, answers } = await openOrders([service('A17', { status_code: 4, button: { delete: 1 } })], {
    'order/Orders/delete': () => new Response(null, { status: 502 }),
  })
  for (const list of [[service('A17')], []]) {
    answers[LIST] = { data: { list, count: list.length } }
    offer('A17', '删除记录')
    await settled()
    confirm()
    await settled()
    expect(card('A17') === undefined).toBe(list.length === 0)
  }
})

test.each([
  [903, '/chat/15/27/903'],
  [0, '/chat/15/27/904'],
])('an order of the conversation %i leads to %s', async (mark_id, param) => {
  const order = service('A18', { status_code: 1, pay_end_time_ms: 60_000, mark_id, button: { contact_him: 1 } })
  const { offer } = await openOrders([order], { 'im/Mark/verify': { data: { url: '/chat/15/27/904' } } })
  await offer('A18', '联系Ta', true)
  expect(pages.top).toMatchObject({ path: 'pages/module_utterance/chat', query: { param } })
})

test('tabs that did not come are read with the next list', async () => {
  const { page, answers } = await openOrders([service('A15')], {
    'order/Orders/getListTab': () => new Response(null, { status: 502 }),
  })
  expect(page.tabs).toEqual([])
  answers['order/Orders/getListTab'] = { data: [{ key: 0, name: '全部' }] }
  await page.orders.refresh()
  await settled()
  expect(page.tabs).toHaveLength(1)
})

test('an evaluation marks an order, which stays completed if it was; both lists hear of it', async () => {
  const { card } = await openOrders([service('A4'), service('B4', { status_code: 4, status_text: '交易完成' })])
  for (const order_id of ['A4', 'B4']) events.emit('orderChanged', { order_id, change: 'evaluated' })
  expect([card('A4')?.status_text, card('B4')?.status_text, card('B4')?.is_evaluate]).toEqual([
    '已评价',
    '交易完成',
    true,
  ])
})

test('the search closes without asking and calls a completed order settled', async () => {
  const { card, offer, asked } = await openOrders([unpaid('A5'), service('B5')], {}, useOrderSearch as never)
  await offer('A5', '取消', true)
  expect([told(), asked(CANCEL), card('A5')?.status_code]).toEqual(['取消成功！', [{ order_id: 'A5' }], 0])
  offer('B5', '确认完成')
  await settled()
  confirm()
  await settled()
  expect(card('B5')?.status_text).toBe('已结算')
})

test('a running order is not deleted; one that is restored reads anew, one that is refused stays as it was', async () => {
  const { card, offer, answers, asked } = await openOrders(
    [service('A6', { button: { delete: 1, reopen_order: 1 } })],
    {
      'order/Order/reopen': { code: 0, msg: '每个订单只有一次恢复机会' },
      [DETAILS]: { data: { order_data: { order: { order_id: 'A6', status_code: 2, status_text: '服务中' } } } },
    },
  )
  await offer('A6', '删除记录')
  expect(told()).toBe('正在服务中，不可删除')

  restoreOrder('A6', '5')
  await settled()
  expect(dialog.value).toMatchObject({ content: '每个订单只有一次恢复机会', showCancel: false })
  confirm()
  expect(card('A6')?.button.reopen_order).toBe(true)
  answers['order/Order/reopen'] = {}
  await restoreOrder('A6', '5')
  expect(asked(DETAILS)).toEqual([{ order_id: 'A6', reopen_minute: '5' }])
  expect(card('A6')).toMatchObject({ status_text: '服务中', button: { reopen_order: false } })
})

test('the question how much to restore keeps its order, however late the answers come, and ends with the session', async () => {
  const reopen = { status_code: 4, button: { reopen_order: 1 } }
  const { page, offer, asked } = await openOrders([service('A10', reopen), service('B10', reopen)], {
    [DETAILS]: ({ fields }: { fields: object }) => ({ data: { order_data: { order: fields } } }),
  })
  offer('A10', '恢复订单')
  offer('B10', '恢复订单')
  await settled()
  expect([page.actions.restoring?.order_id, asked(DETAILS).length]).toEqual(['A10', 1])

  await pages.push('pages/login/login')
  expect(page.actions.isRestoreAsked).toBe(true)
  leaveAccount()
  await pages.back()
  await settled()
  expect(page.actions.isRestoreAsked).toBe(false)
})

test('what was paid offers no payment, also when the list cannot be read anew', async () => {
  const { card, answers } = await openOrders([unpaid('A11')])
  answers[LIST] = () => new Response(null, { status: 502 })
  events.emit('initOrderPay', 'A11')
  await settled()
  expect(card('A11')).toMatchObject({ pay_end_time_ms: 0, button: { payment: false, cancel: false } })
})

test('without a network an order whose time is over waits, and closes once there is one', async () => {
  const { card, asked } = await openOrders([unpaid('A12')])
  setNetwork('none')
  expireOrder('A12')
  await settled()
  expect([asked(CANCEL), told()]).toEqual([[], undefined])
  setNetwork('wifi')
  await settled()
  expect(card('A12')?.status_code).toBe(0)
})

test('the sheet keeps the chosen way to pay; what was then paid on another page is not told of again on this one', async () => {
  signIn()
  const order = { pay_status: 2 }
  const payable = ref({ order_id: 'A13', service_id: 1 })
  const { page: sheet } = await openStill('pages/module_my/order', () => usePaySheet(() => payable.value, ref(true)), {
    [DETAILS]: () => ({ data: { order_data: { order } } }),
  })
  sheet.method = 'balance'
  payable.value = { ...payable.value }
  await settled()
  expect(sheet.method).toBe('balance')
  sheet.submit()
  await settled(6000)
  expect(sheet.stage).toBe('unfinished')
  sheet.dismiss()
  await pages.push('pages/module_my/about')
  order.pay_status = 1
  events.emit('payService_pay', {} as never)
  await settled(1000)
  expect(sheet.stage).toBe('ready')
})

test.each([2702, 0, undefined])('an order of the service %s can be paid', async (service_id) => {
  signIn()
  const payable = { order_id: 'A19', service_id, from_id: 27 }
  const { page: sheet } = await openStill('pages/module_my/order', () => usePaySheet(() => payable, ref(true)), {
    [DETAILS]: { data: { order_data: { order: { pay_status: 1 } } } },
  })
  sheet.method = 'balance'
  sheet.submit()
  await settled(2000)
  expect(sheet.stage).toBe('paid')
})

test('who was called while they paid is told afterwards that it is paid, and led into the chat', async () => {
  signIn()
  const payable = { order_id: 'A15', service_id: 1, from_id: 27 }
  const { page: sheet } = await openStill('pages/module_my/order', () => usePaySheet(() => payable, ref(true)), {
    [DETAILS]: { data: { order_data: { order: { pay_status: 1 } } } },
  })
  sheet.method = 'balance'
  sheet.submit()
  await settled()
  await pages.push('pages/module_utterance/calldudu')
  await settled(6000)
  await pages.back()
  expect(sheet.stage).toBe('paid')
})

test('what the service itself sells is paid on its own page, and closed details offer no payment', async () => {
  signIn()
  const record = { order_id: 'A14', button: { payment: 1 } }
  fakeService({ [DETAILS]: { data: { course_order: record } } })
  const query = { type: '7', order_id: 'A14' }
  const page = await openPageWith('pages/module_my/order_details', useOrderDetails, { query })
  await settled()
  page.pay()
  await settled()
  expect(paths().at(-1)).toBe('pages/module_my/payment')
  record.button.payment = 0
  events.emit('orderChanged', { order_id: 'A14', change: 'closed' })
  await settled()
  expect(page.order?.button?.payment).toBe(false)
})

test('a refund whose answer was lost is not asked for twice: its details take the place of the form', async () => {
  signIn()
  let status_code = 2
  const { asked } = fakeService({
    'order/Order/applyRefund': () => {
      status_code = 7
      return new Response(null, { status: 502 })
    },
    [DETAILS]: () => ({ data: { order_data: { order: { order_id: 'A7', status_code, money: 30 } } } }),
  })
  const query = { uid: '15', fid: '27', order_id: 'A7', money: '1' }
  const form = await openPageWith('pages/module_my/order_refund', useRefund, { query })
  vi.useFakeTimers()
  await form.submit()
  expect(told()).toBe('请输入联系方式')
  Object.assign(form.fields, { contact: ' 138 ', content: '点错了' })
  form.submit()
  await settled(1600)
  expect(asked('order/Order/applyRefund')).toEqual([
    { ...query, money: '30', contact: '138', content: '点错了', cate: '下错单/话题不匹配', staus: 2, radio: '' },
  ])
  expect(paths()).toEqual(['pages/home/home', 'pages/module_my/order_refund_detail'])

  // Opened before the first one was answered.
  const second = await openPageWith('pages/module_my/order_refund', useRefund, { query })
  Object.assign(second.fields, { contact: '138', content: '点错了' })
  second.submit()
  await settled(1600)
  expect(paths().at(-1)).toBe('pages/module_my/order_refund_detail')
  expect(asked('order/Order/applyRefund')).toHaveLength(1)
})

test('an evaluation whose answer was lost counts, and its words are not kept for another one', async () => {
  signIn()
  fakeService({
    'order/Evaluate/create': () => new Response(null, { status: 502 }),
    [LIST]: { data: { list: [service('A9', { is_evaluate: 1 })], count: 1 } },
  })
  const form = await openPageWith('pages/module_my/order_evaluate', useEvaluation, { query: { order_id: 'A9' } })
  vi.useFakeTimers()
  form.fields.content = '她一直在听'
  form.submit()
  await settled(1600)
  expect([paths(), storage.get('formDraft_evaluation_A9')]).toEqual([['pages/home/home'], undefined])
})

test.each([
  [{ money: 30, coupon_price: 5, buy_time: '1天' }, '￥35.00/1天', '-￥5.00'],
  [{ pay_price: 30, coupon_price: '5' }, '￥35.00', '-￥5.00'],
  [{ pay_price: 30, coupon_price: 0 }, '￥30.00', undefined],
  [{ pay_price: '1,299.00', coupon_price: '0' }, '￥1299.00', undefined],
])('the details of %o cost %s a unit', async (record, unit, coupon) => {
  signIn(lea)
  fakeService({ [DETAILS]: { data: { order_data: { order: { order_id: 'A8', from_id: lea.id, ...record } } } } })
  const query = { type: '1', order_id: 'A8', tid: '15', fid: String(lea.id) }
  const page = await openPageWith('pages/module_my/order_details', useOrderDetails, { query })
  await settled()
  const price = (label: string) => page.prices.find((row) => row.label === label)?.text
  expect([price('单价'), price('优惠券'), page.partner]).toEqual([unit, coupon, '15'])
})
