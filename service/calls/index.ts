/*
 * Answers the requests around a phone call, on three lines that behave alike but have paths of
 * their own. One function builds the same handlers for each line. A call begins only after a row
 * of checks on both people and on the order; later requests find it again by its channel name
 * among the calls of whoever asks. Changes of its state are left to the functions from ./call,
 * while the handlers decide who may cause them and what the other person is told. Both sides get
 * the call described from their own point of view.
 */
import { randomUUID } from 'node:crypto'
import { concerning, done, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { orderForCall, secondsOf, whyNoCall } from '../orders/minutes'
import { answerCall, callsOf, endCall, isBusy, otherIn, type PhoneCall, startCall } from './call'
import { type Line, lines, menu } from './lines'

/**
 * Sent as reason_type when a call ends, this tells the partner that sound and picture could not
 * start, instead of that somebody hung up.
 */
const NO_START = 2

/** For a call of one's own, also when it is over. */
const inCall = concerning(
  ({ fields, me, world }) => callsOf(world, me.id).find(({ channel }) => channel === fields.channel_name),
  '通话不存在或已结束',
)

/** People hear each other. */
export const calls: Subject = {
  paths: {
    'system/System/getRtc': signedIn(() => done({ rtc_list: menu })),
    ...pathsOf('netease'),
    ...pathsOf('qiniu'),
    ...pathsOf('tencent'),
  },
  tables: () => ({ calls: {}, minute_ms: 60_000, ring_ms: 60_000, away_ms: 40_000 }),
}

/**
 * Runs while `calls` is being built, so `inCall` has to be defined above `calls`. The keys come
 * from the table of lines: netease gets rtc/CallLog/createV2, tencent rtc/Tencent/create.
 */
function pathsOf(line: Line): NonNullable<Subject['paths']> {
  const { paths, create } = lines[line]
  return {
    [`${paths}/${create}`]: signedIn((call) => place(call, line)),
    [`${paths}/getCall`]: signedIn(({ me, world }) => {
      // Finds only a call that still rings for me on this very line. One's own outgoing call does
      // not count, and without a match the answer is an empty object, not a refusal.
      const call = callsOf(world, me.id).find(
        (one) => one.line === line && one.callee === me.id && one.state === 'ringing',
      )
      return done(call ? describe(world, call, me) : {})
    }),
    [`${paths}/answer`]: inCall((reach, call) => {
      // Only the person called can answer. Answering a second time succeeds without running
      // answerCall again.
      if (call.callee !== reach.me.id || call.state === 'over') return refuse('通话已结束')
      if (call.state === 'ringing') answerCall(reach, call)
      return done()
    }),
    [`${paths}/reject`]: inCall((reach, call) => {
      // Once the call has been answered or is over, this changes nothing and still reports
      // success.
      if (call.state === 'ringing') endCall(reach, call, { [call.caller]: '对方现在不方便接听，通话结束' })
      return done()
    }),
    [`${paths}/end`]: inCall((reach, call) => {
      const { fields, me } = reach
      const why = Number(fields.reason_type) === NO_START ? '对方音视频初始化失败' : '对方已挂断'
      // While it rings, ending means calling off, whatever reason_type says. A reason counts only
      // after somebody has answered.
      const reason = call.state === 'ringing' ? '对方已取消' : why
      endCall(reach, call, { [otherIn(call, me.id)]: `${reason}，通话结束` })
      return done()
    }),
    [`${paths}/operate`]: inCall(() => done()),
    [`${paths}/getStatus`]: signedIn(({ me, world }) =>
      done({ status: callsOf(world, me.id).at(-1)?.state === 'over' ? 0 : 1 }),
    ),
    [`${paths}/getRoom`]: inCall((_, { state, present }) =>
      done({ stats: state === 'over' ? 3 : 1, total: Object.keys(present).length }),
    ),
  }
}

/**
 * The checks run from the people to the order, and the first that fails gives the answer. Nothing
 * is stored before startCall, so a refused call leaves no trace and can be tried again.
 */
function place(reach: Signed, line: Line) {
  const { fields, me, world } = reach
  // A receiver_uid goes first. Without one, the other member of the conversation is called,
  // provided that the caller belongs to it: in 903, 15 reaches 27.
  const chat = world.conversations[Number(fields.mark_id)]
  const partnerId = fields.receiver_uid ?? (chat?.members.includes(me.id) && chat.members.find((id) => id !== me.id))
  const partner = world.people[Number(partnerId)]
  const isVideo = Number(fields.type) === 1
  if (!partner || partner === me) return refuse('对方不存在或已注销', 406)
  if (isBusy(world, me.id)) return refuse('您正在通话中，请先挂断', 406)
  if (isBusy(world, partner.id)) return refuse('对方正在通话中，请稍后再拨', 406)
  const fault = whyNoCall(me, partner)
  if (fault) return refuse(fault, 406)
  if (!reach.isOnline(partner.id)) return refuse('对方不在线，请稍后再拨', line === 'qiniu' ? 406 : 408)

  // Customer service talks for free.
  const isService = [me.id, partner.id].includes(world.switches.customer_service_uid)
  const order = isService ? undefined : orderForCall(world, me, partner, isVideo ? 'video' : 'voice')
  // A listener is told that the partner has no order to call under, a user that one has to be
  // bought first.
  if (!isService && !order) return refuse(me.identity_id ? '对方没有可用的通话订单' : '请先购买通话服务', 406)
  const call = startCall(reach, {
    line,
    isVideo,
    caller: me.id,
    callee: partner.id,
    order_id: order?.order_id ?? '',
  })
  return done(describe(world, call, me))
}

/** A call as one of the two gets to know it. */
function describe(world: World, call: PhoneCall, me: Person) {
  // Always the other person: 15 gets to see 27 here, and 27 gets to see 15.
  const { id, nickname, headimg, identity_id, listener } = world.people[otherIn(call, me.id)]
  const tags = listener?.subjects.map((topiclabel) => ({ topiclabel })) ?? []
  const order_data = secondsOf(world, world.orders[call.order_id])
  return {
    token: randomUUID(),
    channelName: call.channel,
    myUid: me.id,
    type: call.isVideo ? 1 : 0,
    callUser: {
      id,
      nickname,
      headimg,
      identity_id,
      ...(call.line === 'qiniu' ? { label: tags, order_id: call.order_id } : { label_list: tags }),
    },
    order_data,
    ...(call.line === 'netease' && { order_duration: order_data.order_duration }),
    // Where the caller's phone may pass the sound of this call on to.
    ...(call.line === 'qiniu' && { url: `rtmp://localhost/calls/${call.channel}` }),
  }
}
