import { reactive } from 'vue'

export type ListState = 'idle' | 'loading' | 'ready' | 'failed' | 'end'
type Key = string | number

interface Page<Item> {
  list: Item[]
  hasMore: boolean
}

/** Nothing, or a rejection, means that the page did not come: it is asked for again next time. */
type Load<Filter, Answer> = (page: number, filter: Filter) => Promise<Answer | undefined>

type Source<Item, Filter> = {
  firstPage?: number
  /** What the list is narrowed to. Later pages keep to what it was begun with, whatever is chosen meanwhile. */
  filter?(): Filter
} & (
  | {
      /** What tells entries apart: a list that shifts between two pages shows each of them once. */
      key(item: Item): Key
      load: Load<Filter, Page<Item>>
    }
  | {
      /** Records without an id may look alike, and all of them count. How many there are in all tells them apart. */
      key?: undefined
      load: Load<Filter, Page<Item> & { count: number }>
    }
)

export type PagedList<Item> = ReturnType<typeof usePagedList<Item>>

/** If the service says "there is more" but sends nothing new, this many pages are read in a row. */
const MOST_STALE_PAGES = 5

/**
 * A list that comes page by page, one request at a time; the newest question counts. `components/PagedList.vue` draws
 * what belongs to it.
 */
export function usePagedList<Item, Filter extends object = object>({
  load,
  key,
  filter,
  firstPage = 1,
}: Source<Item, Filter>) {
  const list = reactive({ items: [], state: 'idle' }) as { items: Item[]; state: ListState }
  let chosen = {} as Filter
  let nextPage = firstPage
  let pageLength = 0
  /** How many entries the service had when the list was begun. */
  let countAtStart = 0
  /** Entries that were removed here since the list was begun. */
  const removed = new Set<Key>()
  /** Entries that are still shown, although the service may no longer list them. */
  const staying = new Set<Key>()
  /** How many later entries have moved up because of that, onto pages that were read before. */
  let movedUp = 0
  let round = 0
  let update: Promise<void> | undefined

  /** Reads these pages, and more until something new has come. The list on the screen changes at the end. */
  async function read(from: number, until: number, isQuiet = false, isAnew = from === firstPage) {
    const own = ++round
    if (isAnew) {
      removed.clear()
      staying.clear()
    }
    const closing = movedUp
    if (!isQuiet) list.state = 'loading'

    const fresh: Item[] = []
    let next = from
    let hasMore = true
    for (let stale = 0; hasMore && (next <= until || (stale > 0 && stale < MOST_STALE_PAGES)); next++) {
      const page = await load(next, chosen).catch(console.warn)
      if (own !== round) return
      if (!page) {
        if (!isQuiet) list.state = 'failed'
        return
      }
      if (next === firstPage) {
        pageLength = 0
        countAtStart = countOf(page)
      }
      // Entries may have been left out of a page: the longest one tells.
      pageLength = Math.max(pageLength, page.list.length)
      const news = findNews(page, next, isAnew ? fresh : [...list.items, ...fresh])
      fresh.push(...news)
      hasMore = page.hasMore
      stale = news.length ? 0 : stale + 1
    }

    const items = isAnew ? fresh : [...list.items, ...fresh]
    list.items = without(removed, items)
    nextPage = next
    movedUp += items.length - list.items.length - closing
    list.state = (hasMore && items.length) || movedUp ? 'ready' : 'end'
  }

  function findNews(page: Page<Item>, number: number, known: Item[]) {
    if (key) {
      const keys = new Set(known.map(key))
      return page.list.filter((item) => !keys.has(key(item)) && keys.add(key(item)))
    }
    // Records that are new at the top of the list have moved known ones onto this page: they are left out.
    const newAtHead = countOf(page) - countAtStart
    return page.list.slice(Math.max(0, newAtHead + known.length - (number - firstPage) * pageLength))
  }

  const without = (left: Set<Key>, items: Item[]) => (key ? items.filter((item) => !left.has(key(item))) : items)

  function refresh() {
    chosen = { ...filter?.() } as Filter
    nextPage = firstPage
    return read(firstPage, firstPage)
  }

  return Object.assign(list, {
    /** Starts anew, also after a changed filter: the first page replaces what is shown. */
    refresh,

    /** The next page, or the one that failed. Does nothing while one is on its way or when all are here. */
    async more() {
      if (update) await update
      if (list.state === 'idle') return refresh()
      if (list.state === 'loading' || list.state === 'end') return
      const firstUnseen = firstPage + Math.floor(without(staying, list.items).length / (pageLength || 1))
      const from = movedUp ? Math.min(firstUnseen, nextPage) : nextPage
      await read(from, nextPage, false, from === firstPage && !staying.size)
    },

    /** Reads all that is shown once more, without a sign of it and without moving anybody from their place. */
    async update() {
      if (list.state === 'idle') return refresh()
      const isQuiet = list.state === 'ready' || list.state === 'end'
      const own = read(firstPage, isQuiet ? nextPage - 1 : nextPage, isQuiet)
      update = own
      await own
      if (update === own) update = undefined
    },

    /** Removes entries that are gone from the service, too. The next page begins early enough to miss none. */
    remove(...keys: Key[]) {
      const before = list.items.length
      for (const gone of keys) removed.add(gone)
      list.items = without(removed, list.items)
      movedUp += before - list.items.length
    },

    /** Keeps showing an entry that the service may no longer list: the person sees what has become of it. */
    keep(one: Key) {
      if (staying.has(one)) return
      staying.add(one)
      movedUp++
    },

    clear() {
      round++
      nextPage = firstPage
      movedUp = 0
      list.items = []
      list.state = 'idle'
    },
  })
}

const countOf = (page: object) => ('count' in page ? Number(page.count) : 0)
