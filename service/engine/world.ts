/**
 * Everything that the service knows, as plain JSON: scenes merge into it and `/control/world` reads it.
 * Each subject declares its own tables here, from its own folder: `declare module '../engine/world'`.
 */
export interface World {
  people: Record<number, Person>
}

/** Subjects declare what people have with them in the same way. */
export interface Person {
  id: number
}
