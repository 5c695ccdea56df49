import { type Ref, ref } from 'vue'

export type ListState = 'idle' | 'loading' | 'ready' | 'failed' | 'end'

interface Source<Item> {
  /** Asks for one page. Nothing, or a rejection, means that it did not come: the same page is asked for again next time. */
  load(page: number): Promise<{ list: Item[]; hasMore: boolean } | undefined>
  /** What tells entries apart, for lists that shift between two pages. */
  key(item: Item): string | number
  firstPage?: number
}

/**
 * A list that comes page by page, one request at a time. `refresh()` starts anew, also after a changed filter:
 * replies to what was asked before are dropped, and the first page replaces what is shown.
 */
export function usePagedList<Item>({ load, key, firstPage = 1 }: Source<Item>) {
  const items = ref([]) as Ref<Item[]>
  const state = ref<ListState>('idle')
  let nextPage = firstPage
  let round = 0

  async function loadNext() {
    const ownRound = round
    state.value = 'loading'
    const page = await load(nextPage).catch(console.warn)
    if (ownRound !== round) return
    if (!page) {
      state.value = 'failed'
      return
    }

    const isFirst = nextPage === firstPage
    const known = new Set(isFirst ? [] : items.value.map(key))
    const fresh = page.list.filter((item) => !known.has(key(item)) && known.add(key(item)))
    items.value = isFirst ? fresh : [...items.value, ...fresh]
    nextPage++
    state.value = page.hasMore ? 'ready' : 'end'
  }

  function restart() {
    round++
    nextPage = firstPage
  }

  return {
    items,
    state,

    refresh() {
      restart()
      return loadNext()
    },

    /** The next page, or the one that failed. Does nothing while one is on its way or when all are here. */
    async more() {
      if (state.value !== 'loading' && state.value !== 'end') await loadNext()
    },

    clear() {
      restart()
      items.value = []
      state.value = 'idle'
    },
  }
}
