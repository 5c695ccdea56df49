import { showSignedInElsewhere } from '@/common/api/outcome'
import type { AppEvents } from '@/common/events'
import { globalData } from '@/common/globalData'
import type { PagePath } from '@/common/routes'
import { setUserInfoStorage } from '@/common/user/account'
import { createFrontLog } from '@/common/user/reports'
import { stopPlay } from '@/common/user/sounds'
import { session } from '@/common/user/state'
import { getNoMessageCount } from '@/common/user/unread'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { callPages } from './callPages'
import type { FrameType, IncomingFrame } from './frames'
import { store } from './state'

/** `bind` ties the connection to the person. */
type Handler = (frame: IncomingFrame, bind: () => void) => void
type FrameEvent = { [Name in keyof AppEvents]: IncomingFrame extends AppEvents[Name] ? Name : never }[keyof AppEvents]

const SETTLE_MS = 300

const CHAT = 'pages/module_utterance/chat'
const SERVICE_CHAT = 'pages/module_utterance/chat_kefu'
const MESSAGES = 'pages/recommended/recommended'
const QINIU_CALL = 'pages/module_utterance/roomQn'
const TENCENT_CALL = 'pages/module_utterance/roomTx'
const MATCHING = 'pages/module_home/matching/oneMatching'
const MATCHED = 'pages/module_home/matching/matchingSuccess'

/** Frames are signals: whoever cares reads the news itself from the service. */
export const handlers: Record<FrameType, Handler> = {
  init(frame, bind) {
    greet(frame, bind)
    // Of what came while there was no connection, no frame tells.
    getNoMessageCount()
  },
  bind_error: greet,
  kick_out({ msg }) {
    store.show_PushNewUser = false
    setUserInfoStorage(false)
    showSignedInElsewhere(msg)
  },

  text: tellChat,
  img: tellChat,
  voice: tellChat,
  order: tellChat,
  push: tellChat,
  order_refresh: tellChat,
  card: tellChat,
  push_teacher: tellChat,
  notice: tellChat,
  refresh(frame) {
    const isInCall = pages.isTop(...callPages)
    if (!isInCall && !pages.isTop(CHAT, SERVICE_CHAT)) {
      getNoMessageCount()
      setTimeout(() => events.emit('pagesPushNewUser', frame), SETTLE_MS)
    }
    tellChat(frame)
    if (!isInCall && !session.audioElglobal.paused) stopPlay()
  },
  pull_new(frame) {
    tellChat(frame)
    countMessages(frame)
  },
  teacher_message(frame) {
    tellChat(frame)
    countMessages(frame)
  },
  message: countMessages,
  PushNewUser: offerNews,
  msg({ msg = '' }) {
    if (pages.isTop(CHAT)) showToast(msg, { mask: true, duration: 3000 })
  },
  pay(frame) {
    tellChat(frame)
    events.emit('pay', frame)
    tellPaySheet(frame)
  },

  qn_called(frame) {
    createFrontLog('监听信息qn_called', [session.qiniu_call])
    fetchQiniuCall(frame)
  },
  tx_called() {
    createFrontLog('监听信息tx_called', [null])
    forgetCall()
    session.getUserTencentCall?.()
  },
  yunxin_called() {
    createFrontLog('监听信息yunxin_called', [session.yunxin_call])
    forgetCall()
    session.getUserYunxinCall?.()
  },
  rtc_call_cancel(frame) {
    stopPlay()
    createFrontLog('监听推送信息rtc_call_cancel', [session.qiniu_call])
    raise('qnrtc_call_cancel', frame, QINIU_CALL)
    raise('tx_call_cancel', frame, TENCENT_CALL)
  },
  yunxin_call_cancel(frame) {
    stopPlay()
    createFrontLog('监听推送信息yunxin_call_cancel', [session.yunxin_call])
    events.emit('yunxin_call_cancel', frame)
  },
  rtc_msg({ msg = '' }) {
    createFrontLog(`监听信息rtc_msg${session.qiniu_call}`, [msg])
    showToast(msg, { mask: true, duration: 5000 })
  },
  yunxin_msg({ msg = '' }) {
    createFrontLog('监听信息yunxin_msg1', [session.yunxin_call])
    createFrontLog('监听信息yunxin_msg2', [msg])
    showToast(msg)
  },
  rtc_last_minute(frame) {
    createFrontLog(`监听信息rtc_last_minute${session.qiniu_call}`, [])
    raise('qnrtc_last_minute', frame, QINIU_CALL)
    raise('tx_last_minute', frame, TENCENT_CALL)
  },
  yunxin_last_minute(frame) {
    createFrontLog('监听信息yunxin_last_minute', [session.yunxin_call])
    events.emit('yunxin_last_minute', frame)
  },

  match_push: lastOfBurst((frame) => raise('match_push', frame, MATCHING)),
  match_cancel: lastOfBurst((frame) => raise('match_cancel', frame, MATCHING, MATCHED)),
  match_sign_up: lastOfBurst((frame) => raise('match_sign_up', frame, MATCHING, MATCHED)),
  match_take: lastOfBurst((frame) => raise('match_take', frame, 'pages/module_home/matching/orderHall')),
  check: lastOfBurst((frame) =>
    raise('become_check', frame, 'pages/module_my/becomeExcellent', 'pages/module_my/becomeSupervision'),
  ),
}

const tellPaySheet = lastOfBurst((frame) => raise('payService_pay', frame, 'pages/module_utterance/payService'))

const fetchQiniuCall = lastOfBurst(() => {
  session.info = {}
  session.getQnCall?.()
})

function greet({ client_id = '' }: IncomingFrame, bind: () => void) {
  store.client_id = client_id
  session.client_id = client_id
  storage.set('client_id', client_id)
  store.is_tokenPop = false
  bind()
}

function tellChat(frame: IncomingFrame) {
  if (session.CurrentToUser.userid) raise('UserChat', frame, CHAT, SERVICE_CHAT, 'pages/module_utterance/payment')
}

function countMessages(frame: IncomingFrame) {
  raise('sockMessageCount', frame, MESSAGES, 'pages/module_utterance/history', 'pages/module_utterance/historyfk')
  getNoMessageCount()
}

async function offerNews({ msg = '' }: IncomingFrame) {
  if (store.show_PushNewUser || pages.isTop(CHAT, SERVICE_CHAT, ...callPages)) return
  store.show_PushNewUser = true
  const isWanted = await showModal({ title: '温馨提示', content: msg, cancelText: '关闭', confirmText: '查看' })
  store.show_PushNewUser = false
  if (!isWanted) return
  pages.switchTab(MESSAGES)
  setTimeout(() => events.emit('pagesPushNewUser', {}), SETTLE_MS)
}

function forgetCall() {
  session.info = {}
  globalData.roomCallInfo = {}
}

/** Tells the listeners, if one of these pages is on top. */
function raise(name: FrameEvent, frame: IncomingFrame, ...where: PagePath[]) {
  if (pages.isTop(...where)) events.emit(name, frame)
}

/** Handles a burst of frames once, with the last of them. */
function lastOfBurst(handle: (frame: IncomingFrame) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  return (frame: IncomingFrame) => {
    clearTimeout(timer)
    timer = setTimeout(() => handle(frame), SETTLE_MS)
  }
}
