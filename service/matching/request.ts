import { nextId } from '../engine/lists'
import type { Reach } from '../engine/subject'
import { HOUR_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { listenersOf, type Provider } from '../listeners/listener'
import { statusOf } from '../listeners/rest'
import { sellsMinutes } from '../prices'
import { hasBlocked } from '../relations'
import { isAbout, type Wishes } from './choices'

declare module '../engine/world' {
  interface World {
    /** Requests for a talk at once, by their number. */
    matches: Record<number, Match>
    /** How long listeners can sign up, and from the first of them on how long the user can choose. */
    match_ms: number
  }
}

export interface Match extends Wishes {
  order_id: number
  by: number
  coupon_id: number
  /** Listeners who have heard of it, and those who want to take it, the first one first. */
  notified: number[]
  signed: number[]
  chosen?: number
  /** Seconds since 1970. */
  cancelled_at?: number
  /** Milliseconds since 1970. */
  ends_at: number
}

/** So many listeners hear of a request at once, and so long after them the next ones. */
const PUSH_LENGTH = 8
const PUSH_MS = 1500
const FIRST_ID = 880_001
const BAN_S = 2 * HOUR_S
const MANY_CANCELLED = 2

export const isRunning = ({ chosen, cancelled_at, ends_at }: Match) => !chosen && !cancelled_at && Date.now() < ends_at

const matchesBy = (world: World, me: Person) => Object.values(world.matches).filter(({ by }) => by === me.id)

export const runningMatch = (world: World, me: Person) => matchesBy(world, me).find(isRunning)

export function release(reach: Reach, me: Person, asked: Wishes & { coupon_id: number }): Match {
  const { matches } = reach.world
  const order_id = nextId(Object.keys(matches), FIRST_ID)
  matches[order_id] = { ...asked, order_id, by: me.id, notified: [], signed: [], ends_at: 0 }
  pushAnew(reach, matches[order_id])
  return matches[order_id]
}

/** Tells listeners of it from the beginning, with all the time that a new request has. */
export function pushAnew(reach: Reach, match: Match) {
  match.notified = []
  giveTime(reach, match)
  push(reach, match)
}

function push(reach: Reach, match: Match) {
  const { world, send, after } = reach
  if (!isRunning(match)) return
  const next = fitting(world, match)
    .filter(({ id }) => !match.notified.includes(id))
    .slice(0, PUSH_LENGTH)
  if (!next.length) return
  match.notified.push(...next.map(({ id }) => id))
  for (const { id } of next) send(id, { type: 'match_take' })
  send(match.by, { type: 'match_push' })
  after(PUSH_MS, () => push(reach, match))
}

function giveTime({ world, send, after }: Reach, match: Match) {
  const end = Date.now() + world.match_ms
  match.ends_at = end
  after(world.match_ms, () => {
    if (match.ends_at !== end || match.chosen || match.cancelled_at) return
    send(match.by, { type: 'match_cancel' })
    tellListeners({ send }, match)
  })
}

/** Their halls hold the request, and now it has another state. */
export function tellListeners({ send }: Pick<Reach, 'send'>, { notified }: Match) {
  for (const id of notified) send(id, { type: 'match_take' })
}

export function signUp(reach: Reach, match: Match, me: Person) {
  match.signed.push(me.id)
  if (match.signed.length === 1) giveTime(reach, match)
  reach.send(match.by, { type: 'match_sign_up' })
}

/** Online listeners who have time and are what the user asks for. Who sells no minutes has no price to compare. */
function fitting(world: World, match: Match): Provider[] {
  const me = world.people[match.by]
  const { sex_id, price_minute_id } = match
  return listenersOf(world).filter((one) => {
    const { sex, price } = one.listener
    const isThere = one.online_state === 1 && statusOf(one) === 1 && !hasBlocked(one, me) && !hasBlocked(me, one)
    const isDear = price_minute_id > 0 && sellsMinutes(one) && price > price_minute_id
    return isThere && !isDear && (!sex_id || sex === sex_id) && isAbout(one.listener.subjects, match)
  })
}

/** Requests in a row that were cancelled although listeners had signed up. */
function cancelledInARow(world: World, me: Person) {
  const own = matchesBy(world, me)
  const lastChosen = own.findLastIndex(({ chosen }) => chosen)
  return own.slice(lastChosen + 1).filter(({ cancelled_at, signed }) => cancelled_at && signed.length)
}

/** The next time they will have to pause. */
export const isWarned = (world: World, me: Person) => cancelledInARow(world, me).length >= MANY_CANCELLED

export function hasToPause(world: World, me: Person) {
  const cancelled = cancelledInARow(world, me)
  const last = cancelled.at(-1)?.cancelled_at ?? 0
  return cancelled.length > MANY_CANCELLED && nowInSeconds() < last + BAN_S
}
