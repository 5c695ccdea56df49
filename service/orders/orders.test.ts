// @vitest-environment node
import { expect, test } from 'vitest'
import { ask } from '../testing'

/**
 * Ordered in several tests. With coupon 5003 it costs 39.99 of the 100 coins that 15 starts with,
 * which leaves the 60.01 checked in the first test.
 */
const CALL = { service_id: 2702, coupon_id: 5003 }
type Service = ReturnType<typeof ask>
const order = (service: Service, fields: Record<string, unknown>) =>
  service(15, 'order/Order/create', fields).data.order_id
/**
 * The buyer is 15 unless me names somebody else, who then tries to pay an order that is not
 * theirs. The code is 1 when paid, 0 when refused, 402 when the coins do not suffice and 403 when
 * there is nothing left to pay.
 */
const pay = (service: Service, order_sn: string, me = 15) => service(me, 'payment/Balance/pay', { order_sn }).code
const running = (service: Service) => service(15, 'order/Order/getMarkOrder', { mark_id: 903 }).data

test('an order is paid once, runs in its conversation, marks its card and tells both sides', () => {
  const service = ask()
  const order_sn = order(service, { ...CALL, chat_id: 90341 })
  expect(pay(service, order_sn, 1001)).toBe(0)
  // The array is filled from left to right, so the first payment must succeed before the second
  // meets an order that is already paid.
  expect([pay(service, order_sn), pay(service, order_sn)]).toEqual([1, 403])
  // A provider's notice for an order that coins have already paid must neither charge again nor
  // send further frames; the balance and the exact list of frames below would show it.
  service.control('settle', { order_sn, result: 'paid' })
  expect(service.world.people[15].coins).toBe(60.01)
  expect(service.frames.map(([to, frame]) => [to, (frame as { type: string }).type])).toEqual([
    [15, 'refresh'],
    [27, 'refresh'],
    [27, 'pull_new'],
    [27, 'order_refresh'],
  ])
  // The chat_id given with the order is the mid of this message, which is how the payment finds
  // the card to mark.
  const card = service.world.conversations[903].messages.find(({ mid }) => mid === 90341)
  // The content is JSON in URI encoding. Without a card the empty string makes JSON.parse throw,
  // so a missing message fails the test as well.
  expect(JSON.parse(decodeURIComponent(card?.content ?? '')).type).toBe(1)
  expect(running(service).call.call_status).toBe(1)
  expect(service(15, 'order/Order/isOrder', { service_id: 2702 }).code).toBe(0)
  expect(service(15, 'order/Order/getOrderConfirm', CALL).code).toBe(0)
})

test('a coupon needs its least price, which the count may reach; one that is used elsewhere ends the order', () => {
  const service = ask()
  const choices = (fields: object) =>
    service(15, 'coupon/CouponUser/getPageListUseV2', { tab: 1, ...fields }).data.list.map(
      ({ id }: { id: number }) => id,
    )
  // Alone, one unit of 2701 admits only 5002, while three units of 2705 reach the least price of
  // 5003 too.
  expect(choices({ services_id: 2701 })).toEqual([5002])
  expect(choices({ services_id: 2705, purchase_num: 3 })).toEqual([5003, 5002])

  const units = { service_id: 2705, coupon_id: 5003, purchase_num: 3 }
  expect(service(15, 'order/Order/getOrderConfirm', units).data.pay_price).toBe(39.7)
  // Both orders are created with coupon 5003, since an order that is only waiting does not use it
  // up. The first payment does, and the second order can then no longer be paid.
  const [first, second] = [order(service, units), order(service, CALL)]
  expect([pay(service, first), pay(service, second)]).toEqual([1, 0])
})

test('a provider’s notice pays, late too; what is free needs no payment; too few coins change nothing', () => {
  const service = ask()
  const late = order(service, { service_id: 2702 })
  service.control('settle', { order_sn: late, result: 'failed' })
  expect(service(15, 'order/Orders/getDetails', { order_id: late }).data.order_data.order.pay_status).toBe(0)
  // The failed notice left the order unpaid but not beyond rescue: a later paid notice for the
  // same order still counts, and the buyer gets a frame for each of the two.
  service.control('settle', { order_sn: late, result: 'paid' })
  expect(service.frames.filter(([, frame]) => (frame as { type: string }).type === 'pay')).toEqual([
    [15, { type: 'pay', msg: 'fail' }],
    [15, { type: 'pay', msg: 'ok' }],
  ])

  // A free order is paid from its creation, so paying it gives the same 403 as paying twice.
  expect(pay(service, order(service, { service_id: 2704 }))).toBe(403)
  // The order paid late and the free one run side by side in conversation 903, one as the call and
  // one as the text order.
  expect(running(service)).toMatchObject({ text_order: { msg: expect.stringMatching(/:/) }, call: { call_status: 1 } })
  service.world.people[15].coins = 5
  expect(pay(service, order(service, { service_id: 2701 }))).toBe(402)
  expect(service.world.people[15].coins).toBe(5)
})

const listed = (service: Service, me: number, fields = {}) => service(me, 'order/Orders/getPageList', fields).data
/**
 * Searches the list by the order's id and gives undefined when this person has no such order. The
 * text comes from order_data, so it works only for orders of kind 1.
 */
const stateOf = (service: Service, me: number, order_id: string) =>
  listed(service, me, { keyword: order_id }).list[0]?.order_data.status_text

test('15 has three pages of orders; each side sees what it may do, and a tab holds its own', () => {
  const service = ask()
  const { list, count } = listed(service, 15, { page: 3 })
  // Page 3 holds what two full pages of 20 leave over: 46 - 40 = 6. The count covers all pages.
  expect([list.length, count]).toEqual([6, 46])
  const [unpaid] = listed(service, 15, { tab: 1 }).list
  expect(unpaid.order_data).toMatchObject({ status_code: 1, coupon_price: 5, button: { payment: true } })
  // A listener sees the buyer as the partner, so the entries for 27 carry the nickname of the
  // buyer.
  expect(listed(service, 27).list.every((entry: typeof unpaid) => entry.order_data.nickname === '晚风')).toBe(true)
  expect(listed(service, 1001).count).toBe(0)
})

test('a refund is decided by the listener or by a review, and money that went as coins comes back', () => {
  const service = ask()
  const order_sn = order(service, { service_id: 200101 })
  expect(pay(service, order_sn)).toBe(1)
  // The buyer asks for the original payment account with staus 2, yet the money returns as coins,
  // because coins paid for the order.
  const refund = { order_id: order_sn, cate: '其他', content: '重复下单', staus: 2 }
  expect(service(15, 'order/Order/applyRefund', refund).code).toBe(1)
  expect(service(15, 'order/Order/applyRefund', refund).code).toBe(0)
  // While the refund waits, the state is that of the refund and the buyer cannot complete the
  // order.
  expect([stateOf(service, 15, order_sn), service(15, 'order/Order/complete', { order_id: order_sn }).code]).toEqual([
    '退款中',
    0,
  ])
  const answer = { order_id: order_sn, end_staus: 1, end_opinion: '好的' }
  // 27 is not the listener of this order and is refused; 2001 decides it once, and the second
  // answer finds it decided.
  expect([27, 2001, 2001].map((me) => service(me, 'order/Refund/opinion', answer).code)).toEqual([0, 1, 0])
  expect([stateOf(service, 15, order_sn), service.world.people[15].coins]).toEqual(['已退款', 100])

  // This refund was waiting in the world from the start. Result 2 refuses it, and the message
  // becomes the answer that the buyer reads.
  const waiting = service.world.reviews.find(({ kind, result }) => kind === 'refund' && !result)
  service.control('review', { kind: 'refund', id: waiting?.id, result: 2, msg: '已服务' })
  expect(service(15, 'order/Order/getRefundDetails', { order_id: waiting?.id }).data).toMatchObject({
    type: 2,
    why_content: '已服务',
  })
})

test('a listener applies for completion, the buyer confirms it once and evaluates without a name', () => {
  const service = ask()
  const order_sn = order(service, { service_id: 200101 })
  pay(service, order_sn)
  expect(service(2001, 'order/Order/applyComplete', { order_id: order_sn }).code).toBe(1)
  const confirm = () =>
    service(15, 'order/Order/applyCompleteUpdate', { staus: 'T', user_content: { order_id: order_sn } }).code
  // Confirming works once. The listener then reads the order as completed, which also outranks the
  // evaluation made afterwards.
  expect([confirm(), confirm(), stateOf(service, 2001, order_sn)]).toEqual([1, 0, '交易完成'])
  const words = { order_id: order_sn, content: '谢谢', cacsi: '3', label: '其他', type: '2' }
  expect([1, 2].map(() => service(15, 'order/Evaluate/create', words).code)).toEqual([1, 0])
  const [latest] = service(1001, 'order/Evaluate/details', { uid: 2001 }).data.list
  // Score 3 is shown as 满意, and type 2 hides who wrote it: name and picture are empty, and the uid
  // must not give the buyer away either.
  expect(latest).toMatchObject({ content: '谢谢', attitude: '满意', type: 2, name: '', img: '' })
  expect(latest.uid).not.toBe(15)
})
