type Fields = Record<string, unknown>

const USUAL_LENGTH = 10

/** The entries that a request asks for, by a page's number, from 1, and its length. */
export function cut<Item>(all: Item[], { page, limit }: Fields): Item[] {
  const length = Number(limit) || USUAL_LENGTH
  const start = (Math.max(1, Number(page) || 1) - 1) * length
  return all.slice(start, start + length)
}

/** The same as most lists are sent: with how many there are in all. */
export const pageOf = <Item, Entry>(all: Item[], fields: Fields, toEntry: (item: Item) => Entry) => ({
  list: cut(all, fields).map((item) => toEntry(item)),
  count: all.length,
})

/** Puts an entry first, where it stands once, or takes it out. */
export const enlist = <Item>(list: Item[] = [], item: Item, isIn: unknown = true): Item[] => [
  ...(isIn ? [item] : []),
  ...list.filter((one) => one !== item),
]

/** A number that nothing has yet. */
export const nextId = (taken: (number | string)[], first = 1) => Math.max(first - 1, ...taken.map(Number)) + 1
