import { reactive } from 'vue'
import { sentLength } from '@/common/api/shape'
import type { ListState } from '@/common/use/usePagedList'
import type { SavedMessage } from './message'
import { labelPage, type MessageList } from './messageList'

export const PAGE_LENGTH = 20
/** The service leaves some messages out of a page: only so few are the last ones. */
export const LAST_PAGE_BELOW = 15

export type OlderMessages = ReturnType<typeof useOlderMessages>

/**
 * Reads a conversation back, page by page, for as long as somebody wants more. The service counts its pages from the
 * newest message, so that each new one shifts them all: a page that holds nothing new is followed by the next one.
 */
export function useOlderMessages(
  list: MessageList,
  fetchPage: (number: number) => Promise<SavedMessage[] | null | undefined>,
  /** A shorter page is the last one. */
  fullLength = LAST_PAGE_BELOW,
) {
  const older = reactive({ state: 'ready' as ListState })
  /** What stood here before anybody read back. */
  let begin: number | undefined
  let lastPage = 0
  let round = 0

  async function read(own: number): Promise<ListState> {
    const known = list.oldest()
    let reached = Number.POSITIVE_INFINITY
    for (let number = Math.max(lastPage, Math.floor(list.countSaved() / PAGE_LENGTH)) + 1; ; number++) {
      const page = await fetchPage(number)
      if (!page) return page === null ? 'end' : 'failed'
      for (const portion of portionsOf(page)) {
        if (own !== round) return 'failed'
        list.merge(portion)
        await new Promise((go) => setTimeout(go))
      }
      lastPage = number
      const first = page[0]?.mid ?? reached
      if (sentLength(page) < fullLength || first >= reached) return 'end'
      if (first < known) return 'ready'
      reached = first
    }
  }

  return Object.assign(older, {
    /** The next page, or the one that failed. */
    async more() {
      if (older.state === 'loading' || older.state === 'end') return
      const own = ++round
      begin ??= list.oldest()
      older.state = 'loading'
      const state = await read(own)
      if (own === round) older.state = state
    },

    /** Drops the older messages once the reader is back at the newest one. They can be read again. */
    letGo() {
      if (begin === undefined || older.state === 'loading') return
      list.dropBefore(begin)
      lastPage = 0
      older.state = 'ready'
    },

    reset() {
      round++
      begin = undefined
      lastPage = 0
      older.state = 'ready'
    },
  })
}

/** To draw a whole page in one go would hold up a cheap phone. */
const PORTION = 10

/** The newest first. */
function portionsOf(page: SavedMessage[]) {
  const labelled = labelPage(page)
  const portions = []
  for (let end = page.length; end > 0; end -= PORTION) portions.push(labelled.slice(Math.max(0, end - PORTION), end))
  return portions
}
