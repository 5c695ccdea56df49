/** Somebody at the controls named what is not there. */
export class UnknownError extends Error {}

export function pick<Entry>(table: Record<string, Entry>, name: string | number): Entry {
  if (!Object.hasOwn(table, name)) throw new UnknownError(`There is no "${name}"`)
  return table[name]
}
