import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { newestAnswer } from '@/common/use/newest'
import { type CallableRoom, MinutePrice, PaidCall } from '@/features/calls/box/terms'
import { useRoom } from '@/features/chat/useRoom'
import { tellLateIn } from '@/features/payment/lateResults'
import { Relation, useRelation } from '@/features/relations/useRelation'
import { usePage } from '@/platform/pages/page'

const MarkData = shape({
  mark_count_tip: 'text?',
  status_v2: 'number',
  sock_online: 'number',
  note: { title: 'text' },
  ...Relation,
  /** What a recharge gives now. */
  recharge_tip: { recharge: 'text', give: 'text' },
  /** Which controls the service switches on for this conversation. */
  button: {
    is_orders: 'flag',
    more_button: 'flag',
    follow_button: 'flag',
    report_button: 'flag',
    customer_button: 'flag',
    guide_button: 'flag',
    words_button: 'flag',
    reward_button: 'flag',
    picture_button: 'flag',
    push_order_button: 'flag',
    video_button: 'flag',
    is_support_video: 'flag',
    pause_button: 'flag',
    coupon_button: 'flag',
    new_button: 'flag',
    gift_count_button: 'flag',
    home_button: 'flag',
    call_button: 'flag',
    /** A call only rings. */
    beep_button: 'flag',
  },
})

const MarkOrder = shape({
  text_order: { msg: 'text' },
  package_text_order: { status: 'number', msg: 'text' },
  text_pause_order: { pause_button: 'flag', pause_status_msg: 'text' },
  call: PaidCall,
  video: { status: 'flag', time_minutes: 'count' },
})

const Figures = shape({
  new_time: 'text?',
  help: 'text?',
  rate: 'text?',
  order_tip: 'text?',
  evaluate_tip: 'text?',
})

const Phrase = shape({ content: 'kept' })

const STATUS_TEXTS = ['休息中', '可接单', '忙碌中', '通话中', '服务中']

/** What the service knows about a conversation beside its messages. Each reader gives the reply. */
export function useConversation() {
  const page = usePage()
  const { room, enter, loadPartner } = useRoom(() => ({
    chatMarkData: {} as Shaped<typeof MarkData>,
    /** What the partner's service is doing now. */
    partnerStatus: '',
    /** Guide phrases, for people who don't know how to begin. */
    phrases: [] as Shaped<typeof Phrase>[],
    showsPhrases: true,
    textOrder: { endsAt: '', package: {} as { status?: number; msg?: string } },
    /** 1 while a text order can be paused, 0 while it cannot; unknown before the first answer. */
    canPause: undefined as 0 | 1 | undefined,
    pauseNote: '',
    isVideoOrder: false,
    /** What has been paid for and can be used in a call. Unknown before the first answer, as the price is. */
    userCall: undefined as CallableRoom['userCall'],
    videoMinutes: 0,
    callInfo: undefined as CallableRoom['callInfo'],
    /** The partner's figures as a listener. */
    figures: {} as Shaped<typeof Figures>,
  }))

  // Each frame, show and tap asks for these two: an older answer takes back neither a newer one nor what was done here.
  // A refusal brings nothing, so it does not keep an older answer out either.
  const [readRecord, outdateRecord] = newestAnswer(async (isWanted) => {
    const { mark_id } = room
    const reply = await api.POSTGETMARKDATA({ fid: room.to_userinfo.id, mark_id }, MarkData)
    if (!reply?.data) return reply && false
    if (!isWanted() || mark_id !== room.mark_id) return reply
    const { button, status_v2 = -1, note, sock_online } = reply.data
    room.chatMarkData = reply.data
    room.partnerStatus = STATUS_TEXTS[status_v2] ?? ''
    Object.assign(room.to_userinfo, { note, sock_online })
    if (button && !button.guide_button && !button.reward_button && !button.words_button) room.showsPhrases = false
    return reply
  })

  const relation = useRelation(
    () => room.to_userinfo,
    () => room.chatMarkData,
    () => {
      outdateRecord()
      readRecord()
    },
  )

  const [readOrders] = newestAnswer(async (isWanted) => {
    const { mark_id } = room
    const reply = await api.POSTCHATGETORDERDATA({ mark_id }, MarkOrder)
    if (!reply?.data) return reply && false
    if (!isWanted() || mark_id !== room.mark_id) return reply
    const { text_order, package_text_order, text_pause_order, call = {}, video } = reply.data
    room.textOrder = { endsAt: text_order?.msg || '', package: package_text_order ?? {} }
    room.canPause = text_pause_order?.pause_button ? 1 : 0
    room.pauseNote = text_pause_order?.pause_status_msg ?? ''
    room.isVideoOrder = video?.status ?? false
    room.videoMinutes = video?.time_minutes ?? 0
    room.userCall = call
    tellLateIn(mark_id, page.isTop)
    return reply
  })

  /** Only listeners have a price. */
  async function readPrice() {
    const { mark_id, to_userinfo } = room
    if (!to_userinfo.identity_id) return
    const reply = await api.POSTSTARTMINUTEPRICE({ teacher_uid: to_userinfo.id, mark_id }, { minute_data: MinutePrice })
    if (reply?.data?.minute_data && mark_id === room.mark_id) room.callInfo = reply.data.minute_data
    return reply
  }

  async function readFigures() {
    const { mark_id, to_userinfo } = room
    if (!to_userinfo.identity_id) return
    const reply = await api.POSTCHATORDERINFO({ fid: to_userinfo.id, mark_id }, Figures)
    if (reply?.data && mark_id === room.mark_id) room.figures = reply.data
    return reply
  }

  async function readPhrases() {
    if (room.userinfo.identity_id > 0) return
    const reply = await api.POSTGUIDELANGUAGELIST({ uid: room.to_userinfo.id }, [Phrase])
    if (reply?.data?.length) room.phrases = reply.data
    return reply
  }

  return { room, relation, enter, loadPartner, readRecord, readOrders, readPrice, readFigures, readPhrases }
}

export type ChatRoom = ReturnType<typeof useConversation>['room']
