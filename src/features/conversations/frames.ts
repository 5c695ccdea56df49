import { tell, tellChat } from '@/common/store/audience'
import { callPages } from '@/common/store/callPages'
import type { Frame, FrameHandlers } from '@/common/store/frames'
import { store } from '@/common/store/state'
import { stopPlay } from '@/common/user/sounds'
import { session } from '@/common/user/state'
import { getNoMessageCount } from '@/common/user/unread'
import { showModal, showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'

const SETTLE_MS = 300

const CHAT = 'pages/module_utterance/chat'
const SERVICE_CHAT = 'pages/module_utterance/chat_kefu'

export const conversationFrames = {
  text: tellChat,
  img: tellChat,
  voice: tellChat,
  order: tellChat,
  card: tellChat,
  notice: tellChat,
  push: tellChat,
  push_teacher: tellChat,
  order_refresh: tellChat,
  message: tellAll,
  pull_new: tellAll,
  teacher_message: tellAll,
  refresh(frame) {
    const isInCall = pages.isTop(...callPages)
    if (!isInCall && !pages.isTop(CHAT, SERVICE_CHAT)) {
      getNoMessageCount()
      setTimeout(() => tell('pagesPushNewUser', frame), SETTLE_MS)
    }
    tellChat(frame)
    if (!isInCall && session.audioElglobal?.paused === false) stopPlay()
  },
  async PushNewUser({ msg = '' }) {
    if (store.show_PushNewUser || pages.isTop(CHAT, SERVICE_CHAT, ...callPages)) return
    store.show_PushNewUser = true
    const isWanted = await showModal({ title: '温馨提示', content: msg, cancelText: '关闭', confirmText: '查看' })
    store.show_PushNewUser = false
    if (!isWanted) return
    pages.switchTab('pages/recommended/recommended')
    setTimeout(() => tell('pagesPushNewUser', {}), SETTLE_MS)
  },
  msg({ msg = '' }) {
    if (pages.isTop(CHAT)) showToast(msg, { mask: true, duration: 3000 })
  },
} satisfies Partial<FrameHandlers>

function tellAll(frame: Frame<'message' | 'pull_new' | 'teacher_message'>) {
  tellChat(frame)
  tell('sockMessageCount', frame)
  getNoMessageCount()
}
