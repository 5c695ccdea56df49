import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** Every movement of coins and of income. Balances are its sums; `coins` of a person is kept along with it. */
    book: Movement[]
  }
}

export type Reason = 'recharge' | 'order' | 'minute' | 'gift' | 'refund' | 'withdrawal' | 'reward'

export interface Movement {
  owner: number
  /** Coins to spend, or yuan that a listener has earned. */
  purse: 'coins' | 'income'
  /** Below 0 when it went out. */
  amount: number
  why: Reason
  /** What was paid for. */
  title: string
  /** Seconds since 1970. */
  timestamp: number
  /** From whom an income came. */
  from?: number
  order_id?: string
  /** It cannot be withdrawn before the buyer has confirmed the order. */
  is_waiting?: boolean
  /** The store that has earned it in place of its listener. */
  shop_id?: number
}

type About = Partial<Pick<Movement, 'why' | 'order_id' | 'timestamp'>>

/** What people pay contains it; listeners earn the rest. */
export const SERVICE_FEE = 0.066

export const toCents = (amount: number) => Math.round(amount * 100) / 100

/** The only way to change the coins that somebody has. False, and nothing moves, when they have too few. */
export function moveCoins(world: World, person: Person, coins: number, title: string, about: About = {}): boolean {
  // 100 less 39.7 twice is 20.6, not 20.599999999999994.
  const left = toCents(person.coins + coins)
  if (left < 0) return false
  person.coins = left
  const timestamp = nowInSeconds()
  world.book.push({ owner: person.id, purse: 'coins', amount: coins, why: 'order', title, timestamp, ...about })
  return true
}

/** A listener gets what somebody has paid for them, without the service fee. */
export function earn(
  world: World,
  listener: Person,
  price: number,
  line: Pick<Movement, 'why' | 'title'> & Partial<Movement>,
) {
  if (price <= 0) return
  const amount = toCents(price / (1 + SERVICE_FEE))
  moveIncome(world, listener, amount, { shop_id: listener.listener?.shop_id || undefined, ...line })
}

export function moveIncome(
  world: World,
  { id }: Person,
  amount: number,
  line: Pick<Movement, 'why' | 'title'> & Partial<Movement>,
) {
  world.book.push({ owner: id, purse: 'income', amount, timestamp: nowInSeconds(), ...line })
}

/** The buyer has confirmed the order: from now on what it brought can be withdrawn. */
export function settle(world: World, order_id: string) {
  for (const line of incomeOf(world, order_id)) line.is_waiting = false
}

/** The buyer gets the money back, wherever it came from. */
export function takeBack(world: World, order_id: string, timestamp = nowInSeconds()) {
  const earned = incomeOf(world, order_id)
  if (!earned.length) return
  const amount = -sum(earned)
  settle(world, order_id)
  world.book.push({ ...earned[0], amount, why: 'refund', timestamp, is_waiting: false })
}

const incomeOf = ({ book }: World, order_id: string) =>
  book.filter((line) => line.purse === 'income' && line.order_id === order_id)

export const sum = (lines: Movement[]) => toCents(lines.reduce((all, { amount }) => all + amount, 0))

/** Some lines of the book, newest first. The minutes of one call are one line. */
export function linesOf({ book }: World, isWanted: (line: Movement) => unknown) {
  const lines: Movement[] = []
  for (const line of book.filter(isWanted).sort((a, b) => a.timestamp - b.timestamp)) {
    const last = lines.at(-1)
    if (line.why === 'minute' && line.order_id && last?.order_id === line.order_id)
      lines[lines.length - 1] = { ...line, amount: toCents(last.amount + line.amount) }
    else lines.push(line)
  }
  return lines.reverse()
}

/** What a person has earned for themselves: all of it, and what waits. */
export function balanceOf({ book }: World, { id }: Person) {
  const lines = book.filter((line) => line.purse === 'income' && line.owner === id && !line.shop_id)
  const waiting = sum(lines.filter(({ is_waiting }) => is_waiting))
  const all = sum(lines)
  return { all, waiting, free: toCents(all - waiting) }
}
