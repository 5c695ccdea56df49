import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** Whom the ids stand for that others know somebody anonymous by. */
    unknown: Record<number, number>
  }
}

/** Others can report and block somebody anonymous by this id, and find nobody by it. */
export function hide(world: World, id: number, as: number) {
  world.unknown[as] = id
  return as
}

/** Who asks about such an id learns nothing by it. */
export const isUnknown = (world: World, id: unknown) => Number(id) in world.unknown

export const findPerson = (world: World, id: unknown): Person | undefined =>
  world.people[world.unknown[Number(id)] ?? Number(id)]
