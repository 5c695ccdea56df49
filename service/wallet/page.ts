const PAGE_LENGTH = 20

/** The part of a list that was asked for. */
export function pageOf<Item, Entry>(all: Item[], fields: Record<string, unknown>, toEntry: (item: Item) => Entry) {
  const length = Math.min(Number(fields.limit) || PAGE_LENGTH, 100)
  const start = (Math.max(1, Number(fields.page) || 1) - 1) * length
  return { list: all.slice(start, start + length).map(toEntry), count: all.length }
}
