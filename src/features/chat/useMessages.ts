import { api } from '@/common/api'
import type { IncomingFrame } from '@/common/store/frames'
import { getNoMessageCount } from '@/common/user/unread'
import { events } from '@/platform/events'
import { Kind } from './message'
import { createMessageList } from './messageList'
import type { Reach, Room } from './room'

const PAGE_LENGTH = 20
const REFRESH_MS = 300
const ORDER_REFRESH_MS = 500

interface Hands {
  toBottom(reach?: Reach): void
  /** False while nobody sees the chat: what arrives then stays unread. */
  isSeen(): boolean
  /** The conversation's record, and what was ordered in it, have changed. */
  getUserChatStat(): unknown
  getOrderData(): unknown
}

/** The messages of a conversation: its newest page, and what the socket tells about it. */
export function useMessages(room: Room, { toBottom, isSeen, getUserChatStat, getOrderData }: Hands) {
  const list = createMessageList(() => ({ me: room.userinfo, partner: room.to_userinfo }))
  let loading: Promise<void> | undefined
  let isOutdated = false
  /** The conversation whose messages have been here. */
  let loaded = ''

  /** Merges the newest page. Who asks while one is on its way gets another one after it. */
  function getMsgList(): Promise<void> {
    isOutdated = true
    loading ??= loadWhileOutdated().finally(() => {
      loading = undefined
    })
    return loading
  }

  async function loadWhileOutdated() {
    while (isOutdated) {
      isOutdated = false
      await load()
    }
  }

  async function load() {
    const { mark_id } = room
    if (!mark_id) return
    const reply = await api.POSTCHATGETLISTS({ mark_id, page: 1, limit: PAGE_LENGTH, is_read: 0 })
    if (!reply || mark_id !== room.mark_id) return
    loaded = mark_id
    const page = reply.data?.list
    if (!Array.isArray(page)) return
    if (page.length) list.merge(page)
    if (isSeen()) markRead(mark_id)
  }

  /** Tells the service, and then whoever counts: it may have marked more than this page held. */
  async function markRead(mark_id: string) {
    const reply = await api.POSTIMMARKUSERUPDATEREAD({ mark_id })
    if (!reply || reply.code !== 1) return
    getNoMessageCount()
    events.emit('conversationRead', { mark_id })
  }

  const refreshSoon = debounce(REFRESH_MS, getMsgList)
  const refreshAllSoon = debounce(REFRESH_MS, refreshAll)
  const refreshOrderSoon = debounce(ORDER_REFRESH_MS, refreshAll)

  function refreshAll() {
    getOrderData()
    getUserChatStat()
    return getMsgList()
  }

  /** A listener also wants to see whether the person who wrote is still there. */
  function refreshNews() {
    if (room.userinfo.identity_id > 0) getUserChatStat()
    return getMsgList()
  }

  /** A frame of the web socket. Those of other conversations are none of this chat's business. */
  function screenMsg(frame: IncomingFrame) {
    if (frame.type === 'refresh' && frame.msg === 'refresh') {
      getUserChatStat()
      return refreshSoon()
    }
    if (frame.type === 'order_refresh') return refreshOrderSoon()

    const isMy = Number(frame.tid) === room.userinfo.id
    const partner = isMy ? (frame.fid ?? room.to_userinfo.id) : frame.tid
    if (Number(partner) !== room.to_userinfo.id) return
    if (frame.type === 'refresh' && frame.typed === 2 && isMy) return receive(frame, Kind.Picture, 'always')

    const kind = liveKinds[frame.type]
    if (kind) {
      receive(frame, kind, 'near')
      return refreshNews()
    }
    if (frame.type === 'teacher_message' || frame.type === 'notice') return refreshNews()
    if (frame.type === 'pull_new') return refreshAll().then(() => toBottom())
    if (frame.type === 'refresh') return refreshAllSoon()
  }

  function receive(frame: IncomingFrame, type: number, reach: Reach) {
    const isMy = Number(frame.tid) === room.userinfo.id
    const message = {
      type,
      mid: Number(frame.push_mid) || Number(frame.chat_id) || ('' as const),
      content: String(frame.msg ?? ''),
      duration: frame.voice_time,
      timestamp: Math.round(Date.now() / 1000),
    }
    if (list.receive(message, isMy)) toBottom(reach)
  }

  return {
    list,
    getMsgList,
    hasLoaded: () => loaded === room.mark_id,
    screenMsg,
    stop() {
      for (const { cancel } of [refreshSoon, refreshAllSoon, refreshOrderSoon]) cancel()
    },
  }
}

/** What the partner's app sends the moment it is saved. */
const liveKinds: Record<string, number> = { text: Kind.Text, img: Kind.Picture, voice: Kind.Voice, order: Kind.Order }

/** Runs once, `ms` after the last call. */
function debounce(ms: number, run: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const later = () => {
    clearTimeout(timer)
    timer = setTimeout(run, ms)
  }
  return Object.assign(later, { cancel: () => clearTimeout(timer) })
}
