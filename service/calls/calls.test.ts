// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ask } from '../testing'
import { followRoom } from './call'
import type { Move } from './rooms'

/**
 * Milliseconds, the unit in which the fake clock is advanced.
 */
const MINUTE = 60_000
const NETEASE = 'rtc/CallLog/createV2'
const QINIU = 'rtc/QiniuRtc/create'
const TENCENT = 'rtc/Tencent/create'

type Service = ReturnType<typeof ask>
/**
 * What a recorded frame carries as far as these tests read it. The service keeps it as a pair, the
 * receiver's id first and then the frame.
 */
type Frame = { type: string; msg?: string }

// The clock is faked before a test builds its service, so ringing and paying go on only while a
// test advances the time.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Always buys as 15. The id of the service is asked for first because the order is made out to it,
 * not to the listener. The whole response comes back, since tests read its code as well as its
 * data.
 */
const order = (service: Service, teacher_uid = 27) => {
  const { services_id } = service(15, 'teacher/Goods/getMinuteData', { teacher_uid }).data.minute_data
  return service(15, 'order/Order/create', { service_id: services_id })
}
/**
 * Qiniu is sent no receiver, which makes the service find 27 as the other member of conversation
 * 903. Type 0 is a voice call, 1 a video call.
 */
const call = (service: Service, path = NETEASE, type = 0) =>
  service(15, path, { ...(path !== QINIU && { receiver_uid: 27 }), mark_id: 903, type })

/** What somebody was pushed since the last time, with its text. */
function heard(service: Service, person: number) {
  // Empties the shared log and puts back what went to others, in its old order. So reading for 27
  // loses nothing that 15 has yet to hear, and a second reading for 27 brings only what is new.
  const frames = service.frames.splice(0)
  service.frames.push(...frames.filter(([to]) => to !== person))
  return frames.flatMap(([to, frame]) => {
    const { type, msg } = frame as Frame
    return to === person ? [msg ? `${type}: ${msg}` : type] : []
  })
}

/** 15 calls 27, who answers. */
function connect(service: Service, path = NETEASE, type = 0) {
  // The moves go straight to followRoom, without any socket. Both have to be in the room before
  // minutes count, so whoever uses this has a call whose first minute has begun. The rings that 27
  // got are thrown away at the end, and later readings start empty.
  const { channelName: room } = call(service, path, type).data
  const family = path.slice(0, path.lastIndexOf('/'))
  const move = (person: string, state: Move['state']) => followRoom(service.reach, { room, person, state })
  move('15', 'here')
  expect(service(27, `${family}/answer`, { channel_name: room }).code).toBe(1)
  move('27', 'here')
  heard(service, 27)
  return { move, end: (me: number) => service(me, `${family}/end`, { channel_name: room }) }
}

test.each([
  [NETEASE, 'yunxin_called', 'yunxin_call_cancel'],
  [QINIU, 'qn_called', 'rtc_call_cancel'],
  [TENCENT, 'tx_called', 'rtc_call_cancel'],
])('%s rings until somebody answers, and costs the minutes that both were there', (path, called, cancelled) => {
  const service = ask()
  const coins = () => service.world.people[15].coins
  order(service)
  const { channelName: room, token } = call(service, path).data
  // The first ring comes at once and the next ones every 3 s: at 0, 3 and 6 s, which makes three.
  vi.advanceTimersByTime(6000)
  expect(heard(service, 27)).toEqual([called, called, called])
  const family = path.slice(0, path.lastIndexOf('/'))
  const incoming = service(27, `${family}/getCall`).data
  expect(incoming).toMatchObject({ channelName: room, myUid: 27, callUser: { id: 15, nickname: '晚风' } })
  // Each description of a call draws a new token, so the two never share one.
  expect(incoming.token).not.toBe(token)
  service(27, `${family}/answer`, { channel_name: room })

  followRoom(service.reach, { room, person: '15', state: 'here' })
  // Half a minute with only the caller in the room costs nothing, although the call is answered
  // already.
  vi.advanceTimersByTime(30_000)
  expect(coins()).toBe(100)
  followRoom(service.reach, { room, person: '27', state: 'here' })
  const stateOfRoom = () => service(15, `${family}/getRoom`, { channel_name: room }).data
  expect(stateOfRoom()).toEqual({ stats: 1, total: 2 })
  // A minute is paid when it begins, at 2 coins: one as 27 comes in, one after 60 s and one after
  // 120 s, so 100 - 3 × 2 = 94.
  vi.advanceTimersByTime(2 * MINUTE)
  expect([coins(), service.world.people[27].listener?.status]).toEqual([94, 3])

  service(27, `${family}/end`, { channel_name: room })
  // Five more minutes would show a charge that goes on after the end. The coins stay at 94 and the
  // listener's status falls from 3 back to 1.
  vi.advanceTimersByTime(5 * MINUTE)
  expect([coins(), service.world.people[27].listener?.status]).toEqual([94, 1])
  // Whoever ends the call hears nothing about it; only the other one is told.
  expect([heard(service, 27), heard(service, 15)]).toEqual([[], [`${cancelled}: 对方已挂断，通话结束`]])
  expect([15, 27].map((id) => service(id, `${family}/getStatus`).data.status)).toEqual([0, 0])
  // A call that is over can still be looked up by its channel, therefore this answers with 3
  // instead of a refusal.
  expect(stateOfRoom().stats).toBe(3)
})

// The two numbers are the codes on Netease and on Qiniu. They differ only for somebody offline,
// where Qiniu answers 406 in place of 408.
test.each<[string, number, number, (service: Service) => void]>([
  ['there is no order', 406, 406, ({ world }) => Object.assign(world, { orders: {} })],
  ['the other has gone', 408, 406, ({ offline }) => offline.add(27)],
  ['the other has blocked one', 406, 406, ({ world }) => Object.assign(world.people[27], { blacklist: [15] })],
  ['the other talks with somebody else', 406, 406, (service) => connect(service)],
])('nobody is called when %s', (_, code, codeOfQiniu, prepare) => {
  const service = ask()
  // Ordered before the row's own preparation, so that a missing order explains the refusal only in
  // the row that takes the orders away.
  order(service)
  prepare(service)
  expect([call(service).code, call(service, QINIU).code]).toEqual([code, codeOfQiniu])
})

test('nobody answers for a minute: the caller is told, has paid nothing and calls again under the same order', () => {
  const service = ask()
  const { order_id } = order(service).data
  call(service)
  vi.advanceTimersByTime(MINUTE)
  expect(heard(service, 15)).toEqual(['yunxin_call_cancel: 无人应答，通话结束'])
  expect(heard(service, 27)).toHaveLength(21)
  // Ordering again yields the same order_id: the order was not used up by a call that nobody
  // answered.
  expect([service.world.people[15].coins, order(service).data.order_id]).toEqual([100, order_id])
  expect(call(service).code).toBe(1)
})

test('the last minute is told to whoever pays, and without coins for the next one the call ends for both', () => {
  const service = ask()
  // Five coins last for two minutes at 2 each: 5 - 2 = 3 on connecting, 3 - 2 = 1 after the first
  // minute. The 1 left cannot pay for a third, so the warning comes with the second payment and
  // the end a minute later.
  service.world.people[15].coins = 5
  order(service)
  connect(service)
  expect(heard(service, 15)).toEqual([])
  vi.advanceTimersByTime(MINUTE)
  expect([heard(service, 15), heard(service, 27)]).toEqual([['yunxin_last_minute'], []])
  vi.advanceTimersByTime(MINUTE)
  expect(heard(service, 15)).toEqual(['yunxin_call_cancel: 余额不足，通话结束'])
  expect(heard(service, 27)).toEqual(['yunxin_call_cancel: 对方的通话时长已用完，通话结束'])
  // The odd coin stays with the caller, and it is too little for a new order: 402.
  expect([service.world.people[15].coins, order(service).code]).toEqual([1, 402])
})

test('nobody pays while one of the two has no network, and who stays away for long ends the call', () => {
  const service = ask()
  order(service)
  const { move } = connect(service)
  move('27', 'away')
  // Being away does not end the call here, however long it lasts: the patience for a lost network
  // is counted by Rooms, which this test leaves out. Only the first minute has been paid, 100 - 2
  // = 98.
  vi.advanceTimersByTime(3 * MINUTE)
  expect(service.world.people[15].coins).toBe(98)
  // Coming back begins a new minute at once, hence 96 without any time passing.
  move('27', 'here')
  expect(service.world.people[15].coins).toBe(96)
  move('15', 'left')
  // Somebody who has left gets 5 s to return: nothing is said at 4999 ms, and the call ends at
  // 5000.
  vi.advanceTimersByTime(4999)
  expect(heard(service, 27)).toEqual([])
  vi.advanceTimersByTime(1)
  expect(heard(service, 27)).toEqual(['yunxin_call_cancel: 对方已离开，通话结束'])
})

test('what was bought beforehand is talked away first: calls and video have orders of their own', () => {
  const service = ask('ordered')
  const left = () => service(15, 'order/Order/getMarkOrder', { mark_id: 903 }).data
  expect(left()).toMatchObject({
    call: { call_package_status: 1, rtime: '90分' },
    video: { status: 1, time_minutes: 30 },
  })
  const { end } = connect(service)
  // A minute once begun counts whole: 1.5 minutes take two from the 90. The video call ends as
  // soon as it is connected and still takes one of its 30. The coins stay untouched throughout.
  vi.advanceTimersByTime(1.5 * MINUTE)
  end(15)
  connect(service, NETEASE, 1).end(15)
  expect(left()).toMatchObject({ call: { rtime: '88分' }, video: { time_minutes: 29 } })
  expect(service.world.people[15].coins).toBe(100)
})

test('a listener calls only under what the user has bought', () => {
  // Here 27 is the caller and 15 the receiver, the reverse of the other tests.
  const callBack = (service: Service) => service(27, NETEASE, { receiver_uid: 15, mark_id: 903, type: 0 })
  const service = ask()
  order(service)
  expect(callBack(service).code).toBe(406)
  // 5400 s are the 90 minutes that this scene has bought beforehand. An order by the minute, as
  // above, does not let the listener call.
  expect(callBack(ask('ordered')).data.order_data).toMatchObject({ order_type: 2, order_duration: 5400 })
})

test('the first call with some listeners is free, once', () => {
  const service = ask()
  // In the cast 15 has paid before, so the flag is taken back to make this a first order.
  service.world.people[15].has_paid = false
  expect(order(service, 2001).data.pay_status).toBe(1)
  expect(order(service, 2001).data.pay_status).toBe(2)
})
