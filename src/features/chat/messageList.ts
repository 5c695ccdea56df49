import { reactive, shallowReactive } from 'vue'
import { toPlainText } from '@/platform/view/richText'
import { Kind } from './kinds'
import { type ChatMessage, OrderCard, readCard, type SavedMessage, type Speaker } from './message'

/** A message less than this behind the labelled one before it shows no time. */
const LABEL_GAP_S = 60
/** Replies and frames of one moment may overtake each other; older entries never change places. */
const SETTLING_MS = 10_000

/** A message that was sent or came in while the chat is open. */
type LiveMessage = Pick<SavedMessage, 'type' | 'content' | 'timestamp'> &
  Partial<Pick<ChatMessage, 'mid' | 'duration' | 'quote_content' | 'width' | 'height'>>

interface People {
  me: Speaker
  partner: Speaker
}

/**
 * The messages of one open chat, oldest first. The service's pages are merged into it again and again, in any order:
 * every message stands once, in the service's order, and what is shown already keeps its place.
 */
export function createMessageList(people: () => People) {
  const entries = shallowReactive<ChatMessage[]>([])
  let lastKey = 0
  let hasPage = false

  const find = (key: number) => entries.find((entry) => entry.key === key)
  const oldest = () => entries.find(({ mid }) => mid)?.mid || Number.POSITIVE_INFINITY
  const newest = () => entries.findLast(({ mid }) => mid)?.mid || 0

  function merge(page: SavedMessage[]) {
    const isFirstPage = !hasPage
    const shownFrom = oldest()
    const older: ChatMessage[] = []
    const known = new Set(entries.map(({ mid }) => mid || ''))
    for (const message of labelPage(page)) {
      const entry = known.has(message.mid) || known.has('') ? findKnown(message) : undefined
      if (entry) update(entry, message)
      else if (message.mid < shownFrom) older.push(admit(message))
      // What was recalled before it was seen leaves no trace in the middle of a talk.
      else if (message.urlcode) {
        const place = entries.findLastIndex(({ mid }) => mid && mid < message.mid) + 1
        entries.splice(place, 0, admit({ ...message, liveSince: isFirstPage ? 0 : Date.now() }))
      }
    }
    if (older.length) entries.unshift(...older)
    settle()
    for (const { mid, withdrawal_status } of page) if (withdrawal_status) forgetQuotes(mid)
    // Whoever has read a message has read all before it.
    const lastRead = entries.findLastIndex(({ isMy, is_read }) => isMy && is_read)
    for (const entry of entries.slice(0, lastRead + 1)) if (entry.isMy && entry.mid && !entry.is_read) entry.is_read = 1

    hasPage = true
    if (isFirstPage) for (const entry of entries) entry.saidAfter ??= newest()
  }

  /** The shown entry that a message of the service stands for. */
  function findKnown(message: SavedMessage): ChatMessage | undefined {
    const sameId = entries.filter(({ mid }) => mid === message.mid)
    return (
      sameId.find(({ urlcode }) => urlcode === message.urlcode) ??
      sameId.find(({ type }) => message.withdrawal_status || type === message.type) ??
      // Sent or received a moment ago, and its id is not known here yet.
      entries.find((entry) => !entry.mid && isOnItsWay(entry, message))
    )
  }

  function update(entry: ChatMessage, message: SavedMessage) {
    const { mid, type, withdrawal_time, nickname } = message
    // An older reply may come later: what was read or recalled stays so.
    const is_read = entry.is_read || message.is_read
    const withdrawal_status = entry.withdrawal_status || message.withdrawal_status
    Object.assign(entry, { mid, type, is_read, withdrawal_status })
    if (withdrawal_time) entry.withdrawal_time = withdrawal_time
    if (nickname) entry.nickname = nickname
    if (message.quote_content) entry.quote_content = message.quote_content
    if (message.coupon && entry.coupon && message.related_id === entry.related_id) {
      entry.coupon = { ...entry.coupon, button: message.coupon.button }
    }
    if (message.urlcode !== entry.urlcode && !withdrawal_status) {
      // An order card comes back with another payload once it is paid; a text, as the service cleaned it.
      if (type === Kind.Order) entry._order = entry._order && { ...entry._order, type: readOrder(message)?.type ?? 1 }
      else Object.assign(entry, { content: message.content, urlcode: message.urlcode })
    }
  }

  function admit(message: Omit<SavedMessage, 'mid'> & Pick<ChatMessage, 'mid'> & Partial<ChatMessage>): ChatMessage {
    const isMy = message.from === people().me.id
    const entry = reactive<ChatMessage>({
      showTime: false,
      isPending: false,
      liveSince: 0,
      ...message,
      isMy,
      key: ++lastKey,
      // The partner may become known after their messages.
      get avatar() {
        return people()[isMy ? 'me' : 'partner'].headimg
      },
    })
    if (entry.type === Kind.Order) entry._order = readOrder(entry)
    return entry
  }

  function createLive(message: LiveMessage, isMy: boolean, isPending: boolean): ChatMessage {
    const { me, partner } = people()
    const [from, to] = isMy ? [me, partner] : [partner, me]
    const last = entries.at(-1)
    return admit({
      mid: '',
      duration: 0,
      ...message,
      from: from.id,
      to: to.id,
      nickname: from.nickname,
      sub_type: 'message',
      urlcode: message.content,
      is_read: 0,
      withdrawal_status: 0,
      showTime: !last || message.timestamp - last.timestamp >= LABEL_GAP_S,
      isPending,
      liveSince: Date.now(),
      saidAfter: newest() || (hasPage ? 0 : undefined),
    })
  }

  /**
   * Frames and replies of one moment overtake each other: what has just come takes the service's order. Own messages
   * stay in the order in which they were written.
   */
  function settle() {
    for (let isSettled = false; !isSettled; ) {
      isSettled = true
      for (let place = entries.length - 1; place > 0 && hasJustCome(entries[place - 1]); place--) {
        const above = entries[place - 1]
        const below = entries[place]
        if (!below.mid || Number(above.mid) <= Number(below.mid) || (above.isMy && below.isMy)) continue
        entries.splice(place - 1, 2, below, above)
        isSettled = false
      }
    }
  }

  const hasJustCome = (entry: ChatMessage) => Date.now() - entry.liveSince < SETTLING_MS

  function forgetQuotes(mid: number | '') {
    for (const entry of entries) {
      if (mid && entry.quote_content?.mid === mid) entry.quote_content = { ...entry.quote_content, content: '' }
    }
  }

  return {
    entries,
    find,
    merge,
    oldest,
    newest,
    /** All of it is here, and nobody has said anything. */
    isSilent: () => hasPage && !entries.some(({ sub_type }) => sub_type === 'message'),
    countSaved: () => entries.filter(({ mid }) => mid).length,

    /** Takes what is older than this message out of the list. */
    dropBefore(first: number) {
      const place = entries.findIndex(({ mid }) => mid && mid >= first)
      if (place > 0) entries.splice(0, place)
    },

    /** A message that is saved already. False when it stands here. */
    receive(message: LiveMessage, isMy: boolean): boolean {
      const lastSaved = entries.findLast((entry) => !entry.isPending)
      const isHere = message.mid
        ? entries.some((entry) => entry.mid === message.mid)
        : lastSaved?.mid === '' && lastSaved.urlcode === message.content
      if (isHere) return false

      const place = entries.findLastIndex((entry) => !entry.isPending) + 1
      entries.splice(place, 0, createLive(message, isMy, false))
      settle()
      return true
    },

    /** An own message on its way to the service. Gives the key by which it is completed or removed. */
    addPending(message: LiveMessage): number {
      const entry = createLive(message, true, true)
      entries.push(entry)
      return entry.key
    },

    /** What the service will know it by, once a file has a path there. */
    rename(key: number, urlcode: string) {
      const entry = find(key)
      if (entry) entry.urlcode = urlcode
    },

    /** The service has saved it, perhaps with a text that it changed. */
    complete(key: number, saved: { mid: number | ''; content?: string }) {
      const entry = find(key)
      if (!entry) return
      const double = entries.find((other) => other.key !== key && saved.mid && other.mid === saved.mid)
      // An equal text that still waits for its own reply was taken for this one.
      if (double?.isPending) double.mid = ''
      else if (double) entries.splice(entries.indexOf(double), 1)

      entry.isPending = false
      entry.mid = saved.mid
      if (saved.content !== undefined) entry.content = entry.urlcode = saved.content

      settle()
    },

    removePending(key: number) {
      const place = entries.findIndex((entry) => entry.key === key)
      if (place >= 0) entries.splice(place, 1)
    },

    recall(mid: number | '') {
      for (const entry of entries) {
        if (entry.mid === mid) Object.assign(entry, { withdrawal_status: 1, withdrawal_time: Date.now() / 1000 })
      }
      forgetQuotes(mid)
    },

    clear() {
      entries.length = 0
      hasPage = false
    },
  }
}

export type MessageList = ReturnType<typeof createMessageList>

const readOrder = ({ urlcode, content }: Pick<SavedMessage, 'urlcode' | 'content'>) =>
  readCard(OrderCard, content) ?? readCard(OrderCard, urlcode)

/**
 * The service writes some signs of a text in its own way. Whoever says the same again means another message: this one
 * is newer than all that were known when it was said.
 */
const isOnItsWay = ({ from, urlcode = '', saidAfter }: ChatMessage, message: SavedMessage) =>
  saidAfter !== undefined &&
  message.mid > saidAfter &&
  from === message.from &&
  toPlainText(urlcode) === toPlainText(message.urlcode ?? '')

type Labelled = SavedMessage & Partial<Pick<ChatMessage, 'showTime'>>

/** In a loaded page a time stands wherever a minute or more has passed since the last one. */
export function labelPage(page: Labelled[]) {
  let anchor = 0
  return page.map((message) => {
    if (message.showTime !== undefined) return message
    const showTime = anchor === 0 || message.timestamp - anchor >= LABEL_GAP_S
    if (showTime) anchor = message.timestamp
    return { ...message, showTime }
  })
}
