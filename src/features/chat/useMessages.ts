import { ref } from 'vue'
import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { anew } from '@/common/use/anew'
import { getNoMessageCount } from '@/common/user/unread'
import { events } from '@/platform/events'
import { SavedMessage } from './message'
import { createMessageList } from './messageList'
import { LAST_PAGE_BELOW, PAGE_LENGTH, useOlderMessages } from './olderMessages'
import type { Room } from './room'
import { type FrameHands, useFrames } from './useFrames'

/** So much longer after each failure. */
const RETRY_MS = 2000
/** A service that stays busy would say so again and again. */
const MAX_RETRIES = 2

interface Hands extends Omit<FrameHands, 'list' | 'readChanges' | 'readNews'> {
  /** False while nobody sees the chat: what arrives then stays unread. */
  isSeen(): boolean
  /** For a chat in which people read back: whether they are at the newest message again. */
  isAtEnd?(): boolean
}

/**
 * The messages of a conversation, and what the socket tells about it. The service gives them in pages, which count from
 * the newest one back. Whoever asks waits for the newest page; older ones follow until they meet what is shown, and
 * after a change until all that is shown has been read anew.
 */
export function useMessages(room: Room, hands: Hands) {
  const list = createMessageList(() => ({ me: room.userinfo, partner: room.to_userinfo }))
  /** The conversation whose messages have been here. */
  let loaded = ''
  let newest: SavedMessage[] = []
  /** Anything that is shown may have been read, recalled, taken or paid. */
  let hasChanged = false
  /** Nothing is missing up to this message. What has come in since may have gaps before it. */
  let wholeTo: number | undefined
  /** The entry before which some are missing, since they could not be read. */
  const gapBefore = ref<number>()
  let isOver = false
  // The service may leave some out of a page: only behind an empty one, or one that it refuses, there are none.
  const older = useOlderMessages(list, fetchPage, 1)
  let isReadingOlder = false
  let failures = 0
  let retry: ReturnType<typeof setTimeout> | undefined

  /** Undefined when it did not come, null when the service refuses it. */
  async function fetchPage(number: number) {
    const { mark_id } = room
    if (!mark_id) return
    const reply = await api.POSTCHATGETLISTS(
      { mark_id, page: number, limit: PAGE_LENGTH, is_read: 0 },
      { list: [SavedMessage] },
    )
    const page = reply?.data?.list
    if (mark_id !== room.mark_id) return
    if (reply === null && loaded) readAgain()
    // Where nothing has been said yet, the service may refuse instead of sending an empty list.
    if (reply !== null) loaded = mark_id
    return page ?? (reply === null ? undefined : null)
  }

  /** Whatever it was about is told once only. */
  function readAgain() {
    clearTimeout(retry)
    if (++failures > MAX_RETRIES) return
    retry = setTimeout(() => hands.isSeen() && readNewest(), RETRY_MS * failures)
  }

  async function readPage(number: number) {
    const page = await fetchPage(number)
    if (page) list.merge(page)
    return page
  }

  /** Reads the newest page, for which the chat waits. Older messages that are missing follow. */
  const readNewest = anew(async () => {
    const isAllOutdated = hasChanged
    hasChanged = false
    // What lies far above would have to be read anew, all of it.
    if (isAllOutdated && !isReadingOlder && hands.isAtEnd?.()) older.letGo()
    const page = await readPage(1)
    if (!page) {
      hasChanged ||= isAllOutdated
      return
    }
    newest = page
    const isEnough = isJoined(page)
    if (isEnough) finish(lastOf(page))
    if (!isEnough || (isAllOutdated && !coversList(page))) readOlder()
  })

  const readOlder = anew(async () => {
    isReadingOlder = true
    await joinOlder().finally(() => {
      isReadingOlder = false
    })
  })

  async function joinOlder() {
    gapBefore.value = undefined
    const end = lastOf(newest)
    let reached = firstOf(newest)
    for (let number = 2; ; number++) {
      const page = await readPage(number)
      if (!page || isOver) return noteGap(end)
      const isNothingOlder = isLast(page) || firstOf(page) >= reached
      if (isNothingOlder || (isJoined(page) && coversList(page))) break
      reached = firstOf(page)
    }
    if (!isWhole(end)) finish(end)
  }

  const isLast = (page: SavedMessage[]) => sentLength(page) < LAST_PAGE_BELOW
  const isWhole = (end: number) => wholeTo !== undefined && wholeTo >= end
  const coversList = (page: SavedMessage[]) => isLast(page) || firstOf(page) <= list.oldest()

  /** Whether it goes back to what is known, and to what has been read. */
  function isJoined(page: SavedMessage[]) {
    const theirFirst = page.find(({ from, sub_type }) => from !== room.userinfo.id && sub_type === 'message')
    return isLast(page) || (firstOf(page) <= (wholeTo ?? Number.POSITIVE_INFINITY) && theirFirst?.is_read !== 0)
  }

  function finish(end: number) {
    gapBefore.value = undefined
    // Else whoever comes back to more than a page of news would leave them unread.
    if (!hands.isSeen()) return
    wholeTo = end
    markRead(room.mark_id)
  }

  function noteGap(end: number) {
    if (!isWhole(end)) gapBefore.value = list.entries.find(({ mid }) => Number(mid) > (wholeTo ?? 0))?.key
  }

  /** Tells the service, and then whoever counts: it may have marked more than this page held. */
  async function markRead(mark_id: string) {
    const reply = await api.POSTIMMARKUSERUPDATEREAD({ mark_id })
    if (reply === null) readAgain()
    if (reply?.code !== 1) return
    failures = 0
    getNoMessageCount()
    events.emit('conversationRead', { mark_id })
  }

  function readChanges() {
    hasChanged = true
    failures = 0
    return readNewest()
  }

  const frames = useFrames(room, { ...hands, list, readChanges, readNews: readNewest })

  return {
    list,
    gapBefore,
    older,
    readChanges,
    readNews: readNewest,
    hasLoaded: () => loaded !== '' && loaded === room.mark_id,
    handleFrame: frames.handleFrame,

    /** Before another conversation or person comes. */
    clear() {
      list.clear()
      older.reset()
      loaded = ''
      wholeTo = undefined
    },

    stop() {
      isOver = true
      frames.stop()
    },
  }
}

const firstOf = (page: SavedMessage[]) => page[0]?.mid ?? 0
const lastOf = (page: SavedMessage[]) => page.at(-1)?.mid ?? 0
