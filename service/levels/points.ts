/*
 * Works out a listener's points, level and hours from orders and evaluations. There is no stored
 * balance: movementsOf gathers what counts, pointsOf adds it up and levelOf finds the highest
 * level reached, so a refund shows in the level at the next request. Hours come from completed
 * orders on top of those the listener started with, rounded down, so 150 minutes add 2.
 */
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { servedBy } from '../orders/order'

/** What moved a listener's points. */
interface Movement {
  name: string
  points: number
  /** Seconds since 1970. */
  at: number
}

const SERVED = 10
const REFUNDED = -10
/**
 * By the cacsi of an evaluation. Values that are not listed here move nothing and are filtered
 * out.
 */
const words: Record<string, number> = { 1: -5, 3: 2 }

/**
 * Has to stay in rising order: levelOf takes the last one reached, and the details page reads the
 * next one as the end.
 */
export const levels = [
  { name: '铜牌倾听师', from: 1500 },
  { name: '银牌倾听师', from: 3000 },
  { name: '金牌倾听师', from: 4500 },
].map((level, place) => ({ ...level, icons: Array.from({ length: place + 1 }, () => '/static/medal.png') }))

/** The latest first. What was earned before the world began stands there as one. */
export function movementsOf(world: World, person: Person): Movement[] {
  const { id, listener, reg_time } = person
  const orders = servedBy(world, person).flatMap(({ title, paid_at, is_completed, refund }): Movement[] => {
    // A refund takes the place of the service and does not add to it, so a completed order that
    // was refunded counts -10 and not 0.
    if (refund?.result === 1) return [{ name: `退款：${title}`, points: REFUNDED, at: refund.asked_at }]
    return is_completed ? [{ name: `完成服务：${title}`, points: SERVED, at: paid_at }] : []
  })
  const said = world.evaluations
    .filter((one) => one.listener === id && one.order_id && words[one.cacsi])
    .map(({ cacsi, timestamp }) => ({
      name: cacsi === '3' ? '收到好评' : '收到差评',
      points: words[cacsi],
      at: timestamp,
    }))
  // Dated 90 days back, or at registration if that was later, so it does not come before the
  // person joined.
  const before = {
    name: '历史服务积分',
    points: listener?.helped ?? 0,
    at: Math.max(reg_time, nowInSeconds() - 90 * DAY_S),
  }
  return [...orders, ...said, before].sort((a, b) => b.at - a.at)
}

export const pointsOf = (world: World, person: Person) =>
  movementsOf(world, person).reduce((sum, { points }) => sum + points, 0)

export function levelOf(world: World, person: Person) {
  const points = pointsOf(world, person)
  // 3200 points give the second level; 1499 give undefined.
  return levels.findLast(({ from }) => points >= from)
}

/** Listened to people in all. */
export const hoursOf = (world: World, person: Person) =>
  (person.listener?.hours ?? 0) +
  Math.floor(
    servedBy(world, person).reduce((sum, { minutes, is_completed }) => sum + (is_completed ? minutes : 0), 0) / 60,
  )
