/*
 * Writes the past of the wallet into `world.book`: the coins people began with, the income from
 * paid orders, and three months of calls and gifts for a few busy listeners. Orders and people
 * must be in the world before `addCast` runs, since it reads both. All variety comes from week and
 * id, without chance, so each start gives the same amounts.
 */
import { DAY_S, HOUR_S, hoursAgo } from '../engine/time'
import type { World } from '../engine/world'
import { earn, type Movement, moveIncome, takeBack } from './book'

/**
 * Hours before now; an amount below 0 went out.
 */
type Past = [hours: number, amount: number, why: Movement['why'], title: string]

/** How people came to the coins that they begin with. */
const coins: Record<number, Past[]> = {
  15: [
    [1900, 62, 'recharge', '充值'],
    [1890, -24, 'minute', '语音通话'],
    [1400, -18, 'gift', '赠送晚安月亮'],
    [900, 62, 'recharge', '充值'],
    [880, -15, 'minute', '语音通话'],
    [500, 43, 'recharge', '充值'],
    [300, -28, 'gift', '赠送一束花'],
    [140, 30, 'refund', '退款'],
    [60, -12, 'minute', '语音通话'],
  ],
  1001: [[700, 100, 'recharge', '充值']],
}

const thanks: [title: string, price: number][] = [
  ['一杯热茶', 6],
  ['晚安月亮', 18],
  ['一束花', 28],
  ['小蛋糕', 66],
]
const guests = [1002, 1003, 1004, 1006, 1007, 1009]
/** Of three months, for people with much to do; the last three work in the same store. */
const busy = [27, 2001, 32, 2008, 2024]
const WEEKS = 13

export function addCast(world: World) {
  // Coin lines go straight into the book, and `coins` of a person stays as it is. The lines of 15
  // add up to 100, as does the one of 1001, and a change here has to keep such sums equal to
  // `coins`.
  const { book, people } = world
  for (const [id, lines] of Object.entries(coins))
    for (const [hours, amount, why, title] of lines)
      book.push({ owner: Number(id), purse: 'coins', amount, why, title, timestamp: hoursAgo(hours) })

  for (const { order_id, by, listener, title, pay_status, pay_price, paid_at, refund, ...order } of Object.values(
    world.orders,
  )) {
    if (pay_status !== 1 || !listener) continue
    const is_waiting = !order.is_completed
    earn(world, people[listener], pay_price, {
      why: 'order',
      title,
      from: by,
      order_id,
      is_waiting,
      timestamp: paid_at,
    })
    // Only after `earn`: `takeBack` looks for the income of this order and does nothing when there
    // is none.
    if (refund?.result === 1) takeBack(world, order_id, refund.asked_at + HOUR_S)
  }

  for (const id of busy) {
    const me = people[id]
    for (let week = 0; week < WEEKS; week++) {
      const from = guests[(week + id) % guests.length]
      // 168 hours are a week. For 27 the latest call lies 30 + 6 * 5 = 60 hours back.
      const timestamp = hoursAgo(week * 168 + 30 + (id % 7) * 5)
      // Between 24 and 53 minutes; for 27 in week 0 it is 24 + 27 = 51, which at 2 a minute makes
      // a price of 102.
      const minutes = 24 + ((week * 11 + id) % 30)
      earn(world, me, minutes * 2, { why: 'minute', title: '语音通话', from, timestamp })
      const [title, price] = thanks[(week + id) % thanks.length]
      earn(world, me, price, { why: 'gift', title, from, timestamp: timestamp + HOUR_S })
      // Weeks 2, 6 and 10. A reward goes in whole, as `moveIncome` takes off no service fee.
      if (week % 4 === 2)
        moveIncome(world, me, 50, { why: 'reward', title: '暖心倾听奖励', timestamp: timestamp - DAY_S })
    }
  }
  // The lines were added person by person; this brings the oldest to the front.
  book.sort((a, b) => a.timestamp - b.timestamp)
}
