import type { AppEvents, FrameEvents } from '@/common/events'
import type { PagePath } from '@/common/routes'
import { session } from '@/common/user/state'
import { events } from '@/platform/events'
import { pages } from '@/platform/pages/stack'
import type { ChatFrame } from './frames'

const QINIU_CALL = 'pages/module_utterance/roomQn'
const TENCENT_CALL = 'pages/module_utterance/roomTx'
const MATCHING = 'pages/module_home/matching/oneMatching'
const MATCHED = 'pages/module_home/matching/matchingSuccess'

/** Which pages hear which event. It is raised only while one of them is on top; `always` needs none. */
const audience: Record<keyof FrameEvents, PagePath[] | 'always'> = {
  UserChat: ['pages/module_utterance/chat', 'pages/module_utterance/chat_kefu', 'pages/module_utterance/payment'],
  sockMessageCount: [
    'pages/recommended/recommended',
    'pages/module_utterance/history',
    'pages/module_utterance/historyfk',
    'pages/module_my/order',
    'pages/module_my/order_search',
  ],
  pagesPushNewUser: 'always',

  pay: 'always',
  payService_pay: [
    'pages/module_utterance/payService',
    'pages/module_my/order',
    'pages/module_my/order_search',
    'pages/module_my/order_details',
  ],

  qnrtc_call_cancel: [QINIU_CALL],
  tx_call_cancel: [TENCENT_CALL],
  qnrtc_last_minute: [QINIU_CALL],
  tx_last_minute: [TENCENT_CALL],
  yunxin_call_cancel: 'always',
  yunxin_last_minute: 'always',

  match_push: [MATCHING],
  match_cancel: [MATCHING, MATCHED],
  match_sign_up: [MATCHING, MATCHED],
  match_take: ['pages/module_home/matching/orderHall'],
  become_check: ['pages/module_my/becomeExcellent', 'pages/module_my/becomeSupervision'],
}

/** Raises an event for those who may hear it now. */
export function tell<Name extends keyof FrameEvents>(name: Name, frame: AppEvents[Name]) {
  const hearers: PagePath[] | 'always' = audience[name]
  if (hearers === 'always' || pages.isTop(...hearers)) events.emit(name, frame)
}

/** An open chat reads by itself what the frame is about. */
export function tellChat(frame: ChatFrame) {
  if (session.CurrentToUser.userid) tell('UserChat', frame)
}
