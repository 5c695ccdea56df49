import type { Person, World } from '../engine/world'
import { linesOf, sum } from './book'

/** Who runs a store, by its id. The others who work there are its members. */
const managers: Record<number, number> = { 3: 32 }

/** The id of the store that somebody runs. */
export function managedStore({ id, listener }: Person): number | undefined {
  return listener && managers[listener.shop_id] === id ? listener.shop_id : undefined
}

/** The store that somebody belongs to, as their own record shows it; an empty list where there is none. */
export function storeOf(world: World, me: Person) {
  const { listener } = me
  if (!listener?.shop_id) return []
  const isManager = managedStore(me) !== undefined
  const { shop_id, shop_name } = listener
  const balance = sum(linesOf(world, (line) => line.shop_id === shop_id && !line.is_waiting)).toFixed(2)
  return { id: shop_id, name: shop_name, is_administrator: isManager ? 1 : 0, ...(isManager && { balance }) }
}
