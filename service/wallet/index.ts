import { done, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** Every movement of coins, oldest first. */
    book: Movement[]
  }
}

interface Movement {
  owner: number
  /** Below 0 when they went out. */
  coins: number
  reason: string
  timestamp: number
}

/** What people have to spend, and where it went. */
export const wallet: Subject = {
  paths: {
    'user/Bill/purse': signedIn(({ me }) => done({ money: me.coins })),
  },
  tables: () => ({ book: [] }),
}

export const toCents = (coins: number) => Math.round(coins * 100) / 100

/** The only way to change what somebody has. False, and nothing moves, when they have too little. */
export function moveCoins(world: World, person: Person, coins: number, reason: string): boolean {
  // 100 less 39.7 twice is 20.6, not 20.599999999999994.
  const left = toCents(person.coins + coins)
  if (left < 0) return false
  person.coins = left
  world.book.push({ owner: person.id, coins, reason, timestamp: nowInSeconds() })
  return true
}
