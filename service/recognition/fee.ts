/*
 * Turns a fee into an order and lists the fees already paid. Repeating a request returns the order
 * that still waits, and pay_status tells the caller whether a payment has to follow.
 */
import { done, type Signed } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { boughtBy, createOrder, isPayable, markPaid, type Order } from '../orders/order'
import type { Goods } from '../prices/goods'

const NOTHING_TO_PAY = 0
const TO_BE_PAID = 1

/** One that still waits for its payment is the same one. */
export function orderFee(call: Signed, goods: Goods, more: Partial<Order>) {
  const { me, world } = call
  // Name and price are compared too, because variants of one ware share its id: a waiting 30-day
  // mark must not answer a request for 90 days.
  const waiting = Object.values(world.orders).find(
    (order) =>
      order.by === me.id &&
      order.goods_id === goods.id &&
      order.title === goods.name &&
      order.pay_price === goods.price &&
      isPayable(order),
  )
  const order = waiting ?? createOrder(world, me, goods, { count: 1, coupon_id: 0, ...more })
  // No payment will arrive for a price of 0, so the order is marked paid here.
  const isFree = order.pay_price === 0
  if (isFree) markPaid(call, order)
  return done({ order_id: order.order_id, pay_status: isFree ? NOTHING_TO_PAY : TO_BE_PAID })
}

/** The latest first. */
export const paidFees = (world: World, me: Person, goods?: Goods) =>
  boughtBy(world, me)
    .filter(({ goods_id }) => goods_id === goods?.id)
    .sort((a, b) => b.paid_at - a.paid_at)
