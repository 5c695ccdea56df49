import type { ChatFrame, FrameHandlers } from '@/common/store/frames'
import { lastOfBurst } from '@/common/use/lastOfBurst'
import { Kind } from './kinds'
import type { MessageList } from './messageList'
import type { Reach, Room } from './room'

const REFRESH_MS = 300
const ORDER_REFRESH_MS = 500

export interface FrameHands {
  list: MessageList
  /** Anything may have changed. */
  readChanges(): Promise<void>
  /** Something was said. */
  readNews(): Promise<void>
  toBottom(reach?: Reach): void
  /** The conversation's record, and what was ordered in it, have changed. */
  readRecord(): unknown
  readOrders(): unknown
}

/** What an open chat makes of the web socket's frames. */
export function useFrames(room: Room, hands: FrameHands) {
  const { list, readChanges, readNews, toBottom, readRecord, readOrders } = hands
  const refreshSoon = lastOfBurst(REFRESH_MS, readChanges)
  const refreshAllSoon = lastOfBurst(REFRESH_MS, refreshAll)
  const refreshOrderSoon = lastOfBurst(ORDER_REFRESH_MS, refreshAll)
  const readNewsSoon = lastOfBurst(REFRESH_MS, async () => {
    const last = list.entries.at(-1)
    await readNews()
    if (list.entries.at(-1) !== last) toBottom('near')
  })

  const handlers: FrameHandlers<ChatFrame['type']> = {
    text: ofThisChat((frame) => hear(frame, Kind.Text)),
    img: ofThisChat((frame) => hear(frame, Kind.Picture)),
    voice: ofThisChat((frame) => hear(frame, Kind.Voice)),
    order: ofThisChat((frame) => hear(frame, Kind.Order)),
    message(frame) {
      if (!frame.tid || isHere(frame)) readNewsSoon()
    },
    notice: ofThisChat(refreshNews),
    teacher_message: ofThisChat(refreshNews),
    pull_new: ofThisChat(() => refreshAll().then(() => toBottom())),
    order_refresh: refreshOrderSoon,
    refresh(frame) {
      if (frame.msg === 'refresh') {
        readRecord()
        refreshSoon()
      } else if (isHere(frame)) {
        if (frame.typed === 2 && isMy(frame)) receive(frame, Kind.Picture, 'always')
        else refreshAllSoon()
      }
    },
    card: ignore,
    push: ignore,
    push_teacher: ignore,
    // It names no order. What was paid here may run from now on.
    pay: refreshAllSoon,
  }

  function refreshAll() {
    readOrders()
    readRecord()
    return readChanges()
  }

  /** A listener also wants to see whether the person who wrote is still there. */
  function refreshNews() {
    if (room.userinfo.identity_id > 0) readRecord()
    return readNews()
  }

  const isMy = ({ tid }: ChatFrame) => tid === room.userinfo.id

  /** What is told of other conversations is none of this chat's business. */
  function isHere(frame: ChatFrame) {
    const partner = room.to_userinfo.id
    return partner === (isMy(frame) ? (frame.fid ?? partner) : frame.tid)
  }

  function ofThisChat<Heard extends ChatFrame>(handle: (frame: Heard) => unknown) {
    return (frame: Heard) => {
      if (isHere(frame)) handle(frame)
    }
  }

  /** The partner's app sends it the moment it is saved. */
  function hear(frame: ChatFrame, type: number) {
    readNewsSoon.cancel()
    receive(frame, type, 'near')
    refreshNews()
  }

  function receive(frame: ChatFrame, type: number, reach: Reach) {
    const message = {
      type,
      mid: frame.push_mid || frame.chat_id || ('' as const),
      content: String(frame.msg ?? ''),
      duration: frame.voice_time,
      timestamp: Math.round(Date.now() / 1000),
    }
    if (list.receive(message, isMy(frame))) toBottom(reach)
  }

  return {
    handleFrame: (frame: ChatFrame) => handlers[frame.type](frame as never),
    stop() {
      for (const { cancel } of [refreshSoon, refreshAllSoon, refreshOrderSoon, readNewsSoon]) cancel()
    },
  }
}

const ignore = () => {}
