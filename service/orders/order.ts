import { chatBetween, partnerOf, tellChanged } from '../chat/conversation'
import { kinds } from '../chat/message'
import { whyNot } from '../coupons'
import type { Reach } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify, ORDERS } from '../notices/notice'
import { expectPayment } from '../payments'
import { type Goods, isCall } from '../prices/goods'
import { handIn } from '../reviews'
import { earn, moveCoins } from '../wallet'

declare module '../engine/world' {
  interface World {
    /** Whatever is bought, by its number. */
    orders: Record<string, Order>
  }
}

export interface Order {
  order_id: string
  /** The buyer, and who helps them. */
  by: number
  listener: number
  goods_id: number
  title: string
  /** How it is used, and whether it is a package: what is sold under its number may change. */
  way: Goods['way']
  least: number
  /** Units of a package, else 1. */
  count: number
  /** Of all units together; 0 where the days count. */
  minutes: number
  days: number
  /** Seconds from its payment, after which what has not been used is over. */
  lasts_s: number
  /** Yuan: before the coupon, and what is to be paid. */
  full_price: number
  pay_price: number
  coupon_id: number
  /** 1 paid, 0 failed, 2 neither yet. */
  pay_status: 0 | 1 | 2
  /** Until then, in seconds since 1970. */
  payable_until: number
  /** As people see it among their orders. */
  paid_with?: '微信支付' | '支付宝支付' | 'Velqa豆支付'
  /** Seconds since 1970; 0 while it is not paid. */
  created_at: number
  paid_at: number
  /** The buyer has put it off: its time stands still. */
  paused_at?: number
  /** The message on whose card it was offered. */
  chat_id: number
  note: string
  /** Of its minutes, those that have been talked away. */
  used?: number
  /** Yuan for each minute of a call, paid as it begins. What is bought beforehand has none. */
  minute_price?: number
  /** Credited to the buyer when it is paid. */
  coins?: number
  /** As lists of orders count kinds: 1 a listener's service. What has none stands in no list. */
  kind?: OrderKind
  /** Once it is paid, it waits for a review of this kind. */
  review?: string
  /** Whoever has done something about it after it was bought. */
  is_closed?: boolean
  is_completed?: boolean
  has_asked_completion?: boolean
  is_reopened?: boolean
  refund?: Refund
  /** Stands on an invoice: its money does not come back. */
  is_invoiced?: boolean
  /** Their lists no longer have it. */
  deleted_by?: number[]
}

/** 1 a listener's service, 2 test, 3 training camp, 4 unlocked users, 5 mark, 6 proof, 7 course, 8 promotion. */
export type OrderKind = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

interface Refund {
  /** Seconds since 1970. */
  asked_at: number
  reason: string
  /** 1 to the buyer's coins, 2 to where it came from. */
  account: 1 | 2
  /** 0 waits, 1 accepted, 2 refused. */
  result: 0 | 1 | 2
  /** Of a refusal. */
  answer: string
}

const PAY_S = 1800

/** What some units of a service cost with a coupon, in yuan. A coupon that does not fit gives its reason. */
export function quote(world: World, me: Person, goods: Goods, count: number, couponId: number) {
  const full = toFen(goods.price) * count
  const coupon = world.coupons[couponId]
  const fault = couponId && (coupon?.owner === me.id ? whyNot(coupon, goods, full / 100) : '优惠券不存在')
  const off = coupon && !fault ? toFen(coupon.price) : 0
  return { fault: fault || '', full_price: full / 100, pay_price: Math.max(0, full - off) / 100 }
}

export const toFen = (yuan: number) => Math.round(yuan * 100)

export function createOrder(
  world: World,
  me: Person,
  goods: Goods,
  order: Pick<Order, 'count' | 'coupon_id'> & Partial<Order>,
) {
  const { order_sn } = expectPayment(world, 'order', me, order.order_id)
  const { full_price, pay_price } = quote(world, me, goods, order.count, order.coupon_id)
  const created: Order = {
    order_id: order_sn,
    by: me.id,
    listener: goods.uid,
    goods_id: goods.id,
    title: goods.name,
    way: goods.way,
    least: goods.least,
    minutes: goods.minutes * order.count,
    days: goods.days,
    lasts_s: lengthOf(goods),
    full_price,
    pay_price,
    pay_status: 2,
    payable_until: nowInSeconds() + PAY_S,
    created_at: nowInSeconds(),
    paid_at: 0,
    chat_id: 0,
    note: '',
    kind: goods.uid ? 1 : undefined,
    ...order,
  }
  world.orders[order_sn] = created
  return created
}

/** Why an order cannot be paid any more: its coupon may have gone into another one. */
export function whyNotPayable(world: World, order: Order): string {
  if (!isPayable(order)) return '订单已关闭'
  const coupon = world.coupons[order.coupon_id]
  return coupon && whyNot(coupon, world.goods[order.goods_id], order.full_price)
}

export const isPayable = ({ pay_status, is_closed, payable_until }: Order) =>
  pay_status !== 1 && !is_closed && payable_until > nowInSeconds()

/** Counts once, however it was paid and however often that is told. Its card says so, and both sides see it. */
export function markPaid(reach: Reach, order: Order) {
  if (order.pay_status === 1) return
  const { world, send } = reach
  const me = world.people[order.by]
  order.pay_status = 1
  order.is_closed = false
  order.paid_at = nowInSeconds()
  me.has_paid = true
  world.payments[order.order_id].result = 'paid'
  if (order.coins) moveCoins(world, me, order.coins, '充值', { why: 'recharge' })
  const { listener, order_id, pay_price, title } = order
  if (listener && !order.minute_price)
    earn(world, world.people[listener], pay_price, { why: 'order', title, from: me.id, order_id, is_waiting: true })
  if (order.review) handIn(world, order.review, order.by)
  if (world.coupons[order.coupon_id]) world.coupons[order.coupon_id].isUsed = true

  const chat = chatBetween(world, order.by, order.listener)
  if (!chat) return
  const card = chat.messages.find(({ mid, type }) => mid === order.chat_id && type === kinds.order)
  if (card) card.content = asPaid(card.content)
  tellChanged({ send, chat, me, partner: partnerOf(world, chat, me) })
  if (!order.minute_price) tellListener(reach, order)
}

/** They have to begin in time, also with another page open. */
function tellListener(reach: Reach, { by, listener, title }: Order) {
  notify(reach, listener, {
    kind: 'order',
    title: '收到新订单',
    text: `${reach.world.people[by].nickname}购买了“${title}”，请及时服务。`,
    message_type: ORDERS,
  })
  reach.send(listener, { type: 'order_refresh', tid: by, fid: listener })
}

/** Cards are URI-encoded records. */
function asPaid(content: string) {
  try {
    return encodeURIComponent(JSON.stringify({ ...JSON.parse(decodeURIComponent(content)), type: 1 }))
  } catch {
    return content
  }
}

/** The clock of a text service runs from its payment; a call can wait. */
const lengthOf = ({ way, least, minutes, days }: Goods) =>
  way === 'text' && !least && minutes ? minutes * 60 : Math.max(1, days) * DAY_S

export const endOf = ({ paid_at, paused_at, lasts_s }: Order) =>
  paid_at + lasts_s + (paused_at ? nowInSeconds() - paused_at : 0)

/** The text service that runs in a conversation. */
export const textOrder = (world: World, [by, listener]: [number, number]) =>
  running(world, by, listener).find(({ way, least }) => way === 'text' && !least)

/** What somebody has paid for, whether or not they have used it. */
export const boughtBy = ({ orders }: World, { id }: Pick<Person, 'id'>) =>
  Object.values(orders).filter(({ by, pay_status }) => by === id && pay_status === 1)

/** What a listener has been paid for, and what was free. */
export const servedBy = ({ orders }: World, { id }: Pick<Person, 'id'>) =>
  Object.values(orders).filter(({ listener, pay_status }) => listener === id && pay_status === 1)

/** What a person has paid for with a listener and not used up. */
export const running = (world: World, by: number, listener: number) =>
  Object.values(world.orders).filter((order) => order.by === by && order.listener === listener && isRunning(order))

export const isRunning = (order: Order) =>
  order.pay_status === 1 &&
  !order.is_completed &&
  // Whoever has asked for their money does not use the service up meanwhile.
  (!order.refund || order.refund.result === 2) &&
  endOf(order) > nowInSeconds() &&
  !isUsedUp(order)

const isUsedUp = ({ minutes, used = 0 }: Order) => used > 0 && used >= minutes

type Kind = Pick<Goods, 'way' | 'least'>

/** 1, 3 and 5 are used in a call; video has a kind of its own. */
export const endType = (goods: Kind) => {
  if (goods.way === 'video') return 10
  if (isCall(goods)) return goods.least ? 3 : 1
  return goods.least ? 4 : 2
}

const ways = { text: '文字', voice: '语音通话', video: '视频通话' }
export const wayOf = ({ way, least }: Kind) => `${ways[way]}${least ? '套餐' : ''}`
