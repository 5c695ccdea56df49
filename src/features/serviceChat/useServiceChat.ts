import { reactive } from 'vue'
import { api } from '@/common/api'
import { usePageScope } from '@/common/use/usePageScope'
import { createFrontLog } from '@/common/user/reports'
import { MinutePrice } from '@/features/calls/box/terms'
import { useServiceCallBox } from '@/features/calls/box/useServiceCallBox'
import { Layer } from '@/features/chat/openChat'
import type { Reach } from '@/features/chat/room'
import { useRoom } from '@/features/chat/useRoom'
import { useTalk } from '@/features/chat/useTalk'
import { usePage } from '@/platform/pages/page'
import { storage } from '@/platform/storage'

interface Hands {
  toBottom(reach?: Reach): void
  isAtEnd(): boolean
}

/** The talk with the service itself: words, pictures and sounds, back to the first of them, and a call. */
export function useServiceChat(hands: Hands) {
  const page = usePage<'pages/module_utterance/chat_kefu'>()
  const conversation = useRoom(() => ({ callInfo: undefined as Parameters<typeof useServiceCallBox>[0]['callInfo'] }))
  const { room } = conversation
  const callBox = useServiceCallBox(room)
  let asksForCall = Number(page.query.layer) === Layer.Call

  /** Only a listener who answers for the service has one. */
  async function readPrice() {
    const { mark_id, to_userinfo } = room
    if (to_userinfo.identity_id !== 1) return
    const reply = await api.POSTSTARTMINUTEPRICE({ teacher_uid: to_userinfo.id }, { minute_data: MinutePrice })
    if (reply?.data?.minute_data && mark_id === room.mark_id) room.callInfo = reply.data.minute_data
    return reply
  }

  const talk = useTalk(conversation, {
    ...hands,
    parts: [readPrice],
    readOrders: readPrice,
    origin: () => ({ is_violation: undefined, source: storage.get('qssetupSource') ? 'baidu_agent' : undefined }),
    folders: { img: { type: 'im', directory: 'im' }, im: { type: 'audio', directory: 'audio' } },
    canReport: false,
    onShown() {
      if (asksForCall && page.isTop()) callBox.isOpen = true
      asksForCall = false
    },
  })

  // For finding faults. What was said is nobody's business.
  usePageScope().listen('UserChat', ({ type, tid, fid, push_mid }) => {
    if (page.isTop()) createFrontLog('接收和发送screenMsg', [{ type, tid, fid, push_mid }])
  })

  return reactive({ ...talk, room, callBox })
}
