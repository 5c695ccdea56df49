import { api } from '@/common/api'
import { getNoMessageCount } from '@/common/user/unread'
import { events } from '@/platform/events'
import { SavedMessage } from './message'
import { createMessageList } from './messageList'
import type { Room } from './room'
import { type FrameHands, useFrames } from './useFrames'

const PAGE_LENGTH = 20

interface Hands extends Omit<FrameHands, 'list' | 'getMsgList'> {
  /** False while nobody sees the chat: what arrives then stays unread. */
  isSeen(): boolean
}

/** The messages of a conversation: its newest page, and what the socket tells about it. */
export function useMessages(room: Room, hands: Hands) {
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
    const reply = await api.POSTCHATGETLISTS(
      { mark_id, page: 1, limit: PAGE_LENGTH, is_read: 0 },
      { list: [SavedMessage] },
    )
    if (!reply || mark_id !== room.mark_id) return
    const page = reply.data?.list
    if (!page) return
    loaded = mark_id
    if (page.length) list.merge(page)
    if (hands.isSeen()) markRead(mark_id)
  }

  /** Tells the service, and then whoever counts: it may have marked more than this page held. */
  async function markRead(mark_id: string) {
    const reply = await api.POSTIMMARKUSERUPDATEREAD({ mark_id })
    if (!reply || reply.code !== 1) return
    getNoMessageCount()
    events.emit('conversationRead', { mark_id })
  }

  const { screenMsg, stop } = useFrames(room, { ...hands, list, getMsgList })
  return { list, getMsgList, hasLoaded: () => loaded === room.mark_id, screenMsg, stop }
}
