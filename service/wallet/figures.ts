import type { Person, World } from '../engine/world'
import { sum } from './book'

/** What a listener has earned today or this month, how many orders that were, and their rank by both. */
export function figuresOf({ book, people }: World, me: Person, isMonth: boolean) {
  const begin = new Date()
  begin.setHours(0, 0, 0, 0)
  if (isMonth) begin.setDate(1)
  const earned = book.filter(
    ({ purse, why, timestamp }) => purse === 'income' && why !== 'withdrawal' && timestamp * 1000 >= begin.getTime(),
  )
  const all = Object.values(people)
    .filter(({ listener }) => listener)
    .map(({ id }) => {
      const lines = earned.filter(({ owner }) => owner === id)
      // Money that goes back is no order taken.
      const orders = new Set(lines.map(({ order_id, why }) => why !== 'refund' && order_id).filter(Boolean))
      return { id, money: sum(lines), num: orders.size }
    })
  const own = all.find(({ id }) => id === me.id) ?? { money: 0, num: 0 }
  return {
    money: own.money.toFixed(2),
    money_rank: 1 + all.filter(({ money }) => money > own.money).length,
    num: own.num,
    count_rank: 1 + all.filter(({ num }) => num > own.num).length,
  }
}
