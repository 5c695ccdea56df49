import { done, type Reach, refuse, type Signed } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { isResting } from '../listeners/rest'
import { FREE_FIRST_MINUTES, isFirstCallFree } from '../prices'
import { type Goods, minuteOf } from '../prices/goods'
import { hasBlocked } from '../relations'
import { earn, moveCoins, toCents } from '../wallet'
import { createOrder, markPaid, type Order, running } from './order'

/** Orders a call that is paid while people talk. One that nobody has used serves the next call. */
export function orderMinutes(call: Signed, goods: Goods) {
  const { me, world } = call
  const listener = world.people[goods.uid]
  // Nobody is asked to buy coins for a call that cannot be.
  const fault = whyNoCall(me, listener)
  if (fault) return refuse(fault, 406)
  if (isFirstCallFree(listener, me)) return tell(startFreeCall(call, me, listener, FREE_FIRST_MINUTES))
  if (me.coins < goods.price) return refuse('余额不够通话1分钟，请先充值', 402)
  const open = unused(world, me, listener)
  // It costs what is asked now.
  if (open) open.minute_price = goods.price
  return tell(open ?? createByMinute(world, me, goods))
}

export function whyNoCall(me: Person, partner: Person) {
  if (hasBlocked(me, partner)) return '您已拉黑对方，无法拨打'
  if (hasBlocked(partner, me)) return '对方暂时不接收你的来电'
  return isResting(partner) && '对方正在休息，请稍后再拨'
}

const tell = ({ order_id, pay_status }: Order) => done({ order_id, pay_status })

const createByMinute = (world: World, me: Person, goods: Goods) =>
  createOrder(world, me, goods, {
    count: 1,
    coupon_id: 0,
    minutes: 0,
    minute_price: goods.price,
    full_price: 0,
    pay_price: 0,
  })

const unused = ({ orders }: World, me: Person, listener: Person) =>
  Object.values(orders).find(
    (order) => order.by === me.id && order.listener === listener.id && order.minute_price && !order.used,
  )

/** Leaves minutes that cost nothing in the conversation of the two: the next call there uses them. */
export function startFreeCall(reach: Reach, me: Person, listener: Person, minutes: number): Order {
  const free = { title: '免费通话', count: 1, coupon_id: 0, minutes, full_price: 0, pay_price: 0 }
  const order = createOrder(reach.world, me, minuteOf(reach.world, listener), free)
  markPaid(reach, order)
  return order
}

/** What a call of the two is paid by, whoever of them begins it. One that is paid by the minute begins only who pays. */
export function orderForCall(world: World, me: Person, partner: Person, way: Goods['way']): Order | undefined {
  const found = [...running(world, me.id, partner.id), ...running(world, partner.id, me.id)].filter(
    (order) => order.way === way,
  )
  const single = found.find(({ least }) => !least)
  return single ?? found[0] ?? (way === 'voice' ? unused(world, me, partner) : undefined)
}

export const minutesLeft = ({ minutes, used = 0 }: Order) => minutes - used

/** How the clock of a call runs: 2 down to the end of what was bought, 1 up. */
export function secondsOf({ minute_ms }: World, order: Order | undefined) {
  if (!order || order.minute_price) return { order_type: 1, order_duration: 0, original_order_duration: 0 }
  const seconds = (minutes: number) => Math.round((minutes * minute_ms) / 1000)
  return {
    order_type: 2,
    order_duration: seconds(minutesLeft(order)),
    original_order_duration: seconds(order.minutes),
  }
}

export const hasNextMinute = (world: World, order: Order) =>
  order.minute_price ? world.people[order.by].coins >= order.minute_price : minutesLeft(order) > 0

/** False, and nothing is paid, when there is none left. */
export function takeMinute(world: World, order: Order): boolean {
  if (!hasNextMinute(world, order)) return false
  order.used = (order.used ?? 0) + 1
  if (!order.minute_price) return true
  const me = world.people[order.by]
  const { listener, order_id, title } = order
  moveCoins(world, me, -order.minute_price, title, { why: 'minute', order_id })
  earn(world, world.people[listener], order.minute_price, { why: 'minute', title, from: me.id, order_id })
  me.has_paid = true
  order.minutes++
  order.full_price = order.pay_price = toCents(order.pay_price + order.minute_price)
  order.pay_status = 1
  order.paid_with = 'Velqa豆支付'
  order.paid_at ||= nowInSeconds()
  return true
}
