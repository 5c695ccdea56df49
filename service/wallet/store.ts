import type { Person, World } from '../engine/world'
import { linesOf, sum } from './book'

/** Who runs a store, by its id. The others who work there are its members. */
const managers: Record<number, number> = { 3: 32 }

/** The store that somebody belongs to, as their own record shows it; an empty list where there is none. */
export function storeOf(world: World, { id, listener }: Person) {
  if (!listener?.shop_id) return []
  const isManager = managers[listener.shop_id] === id
  const { shop_id, shop_name } = listener
  const balance = sum(linesOf(world, (line) => line.shop_id === shop_id && !line.is_waiting)).toFixed(2)
  return { id: shop_id, name: shop_name, is_administrator: isManager ? 1 : 0, ...(isManager && { balance }) }
}
