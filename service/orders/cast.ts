/*
 * Fills a new world with 46 past purchases of one buyer, in stages from unpaid to refunded. Three
 * groups follow one another: orders in chosen states, purchases without a listener, and a
 * repeating tail. One helper creates them all and counts the order numbers down, so the entries
 * must go from latest to oldest for numbers and ages to agree. Notices, refund reviews and
 * evaluations are added beside the orders that call for them.
 */
import { DAY_S, HOUR_S, hoursAgo, nowInSeconds } from '../engine/time'
import type { World } from '../engine/world'
import { addNotice } from '../notices/notice'
import { handIn } from '../reviews'
import { completionOf } from './afterwards'
import { addEvaluation } from './evaluations'
import { createOrder, type Order, type OrderKind } from './order'
import { requestOf } from './refunds'

const BUYER = 15
/**
 * The first order made takes this number and each later one takes one less, down to 8202600115 for
 * the 46th.
 */
const FIRST_NUMBER = 8_202_600_160
/** Three pages of a list. */
const COUNT = 46

type Past = Partial<Order> & { hours: number }

const paid: Partial<Order> = { pay_status: 1, paid_with: '微信支付' }
const completed: Partial<Order> = { ...paid, is_completed: true }
const refund = { reason: '下错单/话题不匹配：选错了时间段，那天没能通话', account: 2, answer: '' } as const

/** Every state that an order can be in, the latest first. Nothing runs with 27. */
const services = (): [goods: number, order: Past][] => [
  [200101, { hours: 0.05, coupon_id: 5002 }],
  [200202, { hours: 0.45 }],
  [200102, { hours: 5, ...paid }],
  [2701, { hours: 50, ...paid, refund: { ...refund, asked_at: nowInSeconds() - 6 * HOUR_S, result: 0 } }],
  [200201, { hours: 75, ...paid, has_asked_completion: true }],
  [2702, { hours: 98, ...completed }],
  [200102, { hours: 150, is_closed: true }],
  [2703, { hours: 170, ...paid, refund: { ...refund, asked_at: nowInSeconds() - 6 * DAY_S, result: 1 } }],
  [
    200101,
    {
      hours: 200,
      ...paid,
      refund: { ...refund, asked_at: nowInSeconds() - 7 * DAY_S, result: 2, answer: '服务已经完成，共沟通了42分钟' },
    },
  ],
]

const others: [kind: OrderKind, title: string, price: number][] = [
  [2, '情绪压力自评（完整报告）', 19.9],
  [7, '七天睡个好觉', 99],
  [3, 'Velqa优质倾听师训练营', 299],
  [4, '解锁用户推荐服务', 30],
  [5, '官方推荐标识 30天', 88],
  [6, '个案时长证明', 20],
  [8, '首推广告包 7天', 199],
]

/** What 15 said of some of them. */
const words = [
  '她记得我说过的每一件小事。',
  '讲得乱七八糟，老师还是听懂了。',
  '挂了电话以后，窗外好像没那么黑了。',
  '没有劝我放下，只是陪着我难过。',
]

const usual = [2702, 200102, 2701, 200201, 2702, 200202, 200101]

/** What 15 has bought until now. */
export function addCast(world: World) {
  let number = FIRST_NUMBER
  const add = (goods: number, { hours, ...order }: Past) => {
    const order_id = String(number--)
    const created_at = hoursAgo(hours)
    const paid_at = order.pay_status === 1 ? created_at + 60 : 0
    // Payment is open for half an hour, so the orders aged 0.05 and 0.45 hours, 3 and 27 minutes,
    // can still be paid.
    const times = { created_at, paid_at, payable_until: created_at + HOUR_S / 2 }
    const buyer = world.people[BUYER]
    return createOrder(world, buyer, world.goods[goods], { count: 1, coupon_id: 0, order_id, ...times, ...order })
  }

  const varied = services()
  for (const [goods, order] of varied) {
    const added = add(goods, order)
    const timestamp = added.created_at + 2 * HOUR_S
    if (added.has_asked_completion) addNotice(world, BUYER, { ...completionOf(world, added), timestamp, is_read: 1 })
    // Only a refund that still waits goes on to a review; an order without a refund gives
    // undefined and stops here too.
    if (added.refund?.result !== 0) continue
    handIn(world, 'refund', added.order_id)
    addNotice(world, added.listener, { ...requestOf(world, added), timestamp: added.refund.asked_at, is_read: 1 })
  }
  for (const [place, [kind, title, price]] of others.entries()) {
    const added = add(2701, { hours: 240 + place * 30, ...completed, kind, title, full_price: price, pay_price: price })
    // createOrder needs goods, so 2701 is borrowed and these links to it are cut. Without a
    // listener such an order cannot be evaluated.
    Object.assign(added, { goods_id: 0, listener: 0, minutes: 0 })
  }
  // place goes on from 9 + 7 = 16 to 45, aged 960 to 2700 hours, so the tail is older than the 420
  // hours reached above.
  for (let place = varied.length + others.length; place < COUNT; place++) {
    // One was never confirmed.
    const order = add(usual[place % usual.length], { hours: place * 60, ...(place % 9 ? completed : paid) })
    // Places 16, 20, 24 and so on stay without an evaluation.
    if (place % 4)
      addEvaluation(world, order, { content: words[place % words.length], timestamp: order.paid_at + 2 * HOUR_S })
  }
}
