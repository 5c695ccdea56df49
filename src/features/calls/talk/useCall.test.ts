import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { confirm, paths, settled, told } from '@/common/testing'
import { $user } from '@/common/user'
import { neteaseVoice } from '@/features/calls/lines/netease'
import { openCall } from '@/features/calls/testing'
import { app, setForeground } from '@/platform/app'
import { setNetwork } from '@/platform/device/network'
import { events } from '@/platform/events'
import { dialog, notice } from '@/platform/messages'
import type { Quality } from '@/platform/vendors/callEngines'

const PAGE = 'pages/module_utterance/call'
const END = 'rtc/CallLog/end'
const STATUS = 'rtc/CallLog/getStatus'

const open = (options?: Parameters<typeof openCall>[2]) => openCall(PAGE, neteaseVoice, options)

/** Both hear each other. */
async function talk(options?: Parameters<typeof openCall>[2]) {
  const opened = await open(options)
  await settled(1000)
  opened.side.tell.personCame('27')
  await settled(0)
  return opened
}

const question = () => (dialog.value?.kind === 'modal' ? dialog.value.content : undefined)
const isOpen = () => paths().includes(PAGE)

test('one calls, talks, and is back in the chat, which reads itself anew', async () => {
  const reread = vi.fn()
  events.on('initChat', reread)
  const { call, engine, side, asked } = await open()
  call.hangUp()
  expect(told()).toBe('网络通话正在初始化中，请稍后再挂断喔!')
  await settled(1000)
  expect(engine.join).toHaveBeenCalledWith({ room: 'r1', token: 'secret', id: '15', isVideo: false })
  expect(asked('rtc/CallLog/operate')).toMatchObject([{ channel_name: 'r1', op_type: 4 }])

  side.tell.personCame('27')
  await settled(2500)
  expect([call.status.value, call.time.value]).toEqual(['talking', '00:00:01'])
  call.toggleMicrophone()
  expect([told(), call.isOn.microphone]).toEqual(['通话接通5s后才可关闭麦克风，请稍等！', true])
  await settled(3500)
  await call.toggleMicrophone()
  expect([told(), call.isOn.microphone, asked('rtc/CallLog/operate').at(-1).op_type]).toEqual([
    '麦克风已关闭',
    false,
    1,
  ])

  call.hangUp()
  await settled()
  expect([question(), asked(END).length]).toEqual(['已挂断，通话结束', 1])
  expect(engine.destroy).toHaveBeenCalledOnce()
  confirm()
  await settled(900)
  expect([isOpen(), reread.mock.calls]).toEqual([false, []])
  await settled(100)
  expect(reread).toHaveBeenCalledOnce()
})

type Talk = Awaited<ReturnType<typeof talk>>

test.each<[string, string, number, (talk: Talk) => unknown]>([
  [
    'the service ends it',
    '余额不足，通话结束',
    0,
    () => events.emit('yunxin_call_cancel', { type: 'yunxin_call_cancel', msg: '余额不足，通话结束' }),
  ],
  ['the other one leaves', '对方已挂断，通话结束', 300, ({ side }) => side.tell.personWent('27', 'left')],
  ['the other one has no network', '对方网络已断开，通话结束', 300, ({ side }) => side.tell.personWent('27', 'lost')],
  ['the vendor closes the room', '对方已挂断，通话结束', 300, ({ side }) => side.tell.connection('ended', 30207)],
  ['the engine gives up', '网络已断开', 5000, ({ side }) => side.tell.connection('ended', 'ERROR')],
  ['there is no network for long', '网络已断开', 31_000, () => setNetwork('none')],
  [
    'the end was told while nothing could be heard',
    '对方已挂断，通话结束',
    0,
    ({ answers }) => {
      answers[STATUS] = { data: { status: 0 } }
      $store.client_id = 'anew'
    },
  ],
  [
    'the room has closed during a short loss',
    '已挂断，通话结束',
    5000,
    ({ answers }) => {
      answers['rtc/CallLog/getRoom'] = { data: { stats: 3 } }
      setNetwork('none')
      setNetwork('wifi')
    },
  ],
])('both sides are out, once, and told why: %s', async (_, text, ms, happen) => {
  const opened = await talk({ answers: { [STATUS]: { data: { status: 1 } } } })
  happen(opened)
  await settled(Math.max(0, ms - 50))
  if (ms) expect(question()).toBeUndefined()
  await settled(60)
  expect(question()).toBe(text)
  expect(opened.engine.destroy).toHaveBeenCalledOnce()

  opened.side.tell.personWent('27', 'left')
  opened.call.hangUp()
  await settled(6000)
  expect([question(), opened.asked(END)]).toEqual([text, []])
  confirm()
  await settled()
  expect([isOpen(), question()]).toEqual([false, undefined])
})

test('who hangs up has left, although the service does not hear of it before the page has closed', async () => {
  const { call, engine, answers, asked } = await talk({ answers: { [END]: new Response('', { status: 500 }) } })
  call.hangUp()
  await settled(0)
  expect([question(), engine.destroy.mock.calls.length]).toEqual(['已挂断，通话结束', 1])
  confirm()
  answers[END] = {}
  await settled(60_000)
  expect([isOpen(), asked(END).length]).toEqual([false, 2])
})

test.each([
  ['waits', false, question],
  ['rings', true, told],
])(
  'no phone %s for ever when the end was not heard, and questions that fail disturb nobody',
  async (_, isCallee, text) => {
    const { answers } = await open({ isCallee, answers: { [STATUS]: new Response('', { status: 500 }) } })
    await settled(9000)
    expect([told(), question()]).toEqual([undefined, undefined])
    answers[STATUS] = { data: { status: 0 } }
    await settled(1100)
    expect(text()).toBe('对方已挂断，通话结束')
  },
)

test('no address that is typed covers a call before its end', async () => {
  const { call } = await talk()
  const type = async () => {
    history.pushState(null, '', '#/pages/module_my/about')
    dispatchEvent(new PopStateEvent('popstate'))
    await settled(500)
    return paths().at(-1)
  }
  expect(await type()).toBe(PAGE)
  call.hangUp()
  await settled()
  expect(await type()).toBe('pages/module_my/about')
})

test('an engine that is ready after the end joins nothing and is closed', async () => {
  const { side, engine } = await open()
  let allow = () => {}
  side.isReady = new Promise((resolve) => {
    allow = resolve
  })
  await settled(1000)
  events.emit('yunxin_call_cancel', { type: 'yunxin_call_cancel', msg: '对方已取消' })
  expect(told()).toBe('对方已取消')
  await settled(1000)
  expect(isOpen()).toBe(false)
  allow()
  await settled()
  expect([engine.join.mock.calls, engine.destroy.mock.calls.length]).toEqual([[], 1])
})

test('no engine begins for a call that has ended', async () => {
  const caller = await open()
  await settled(500)
  events.emit('yunxin_call_cancel', { type: 'yunxin_call_cancel', msg: '对方正在通话中' })
  await settled(900)
  expect(caller.side.tell).toEqual({})

  const callee = await open({ isCallee: true })
  events.emit('yunxin_call_cancel', { type: 'yunxin_call_cancel', msg: '对方已取消' })
  // The service took the answer a moment too late.
  callee.call.answerCall()
  await settled(900)
  expect([callee.side.tell, callee.call.isAnswered.value]).toEqual([{}, false])
})

test('a call that cannot begin is ended for both', async () => {
  const { engine, asked } = await open()
  engine.join.mockRejectedValue(new Error('no way in'))
  await settled(1000)
  expect([engine.join.mock.calls.length, question()]).toEqual([4, '音视频初始化失败'])
  expect(asked(END)).toMatchObject([{ channel_name: 'r1', reason_type: 2 }])
})

test('who is called rings until they answer, joins then, and is out when the caller gives up before', async () => {
  const answered = await open({ isCallee: true })
  await settled(2000)
  expect(answered.engine.join).not.toHaveBeenCalled()
  answered.call.answerCall()
  await settled(500)
  expect(answered.engine.join).toHaveBeenCalledOnce()

  await open({ isCallee: true })
  events.emit('yunxin_call_cancel', { type: 'yunxin_call_cancel', msg: '对方已取消' })
  expect([told(), question()]).toEqual(['对方已取消', undefined])
  await settled(1000)
  expect(isOpen()).toBe(false)
})

test('nobody stays on the page of a call that is unknown, or of a session that has ended', async () => {
  const { asked } = await open({ record: { token: '' } })
  expect(question()).toBe('通话信息错误，请重试！')
  // The other phone does not ring on.
  expect(asked(END)).toMatchObject([{ channel_name: 'r1', reason_type: 0 }])
  confirm()
  await settled()
  expect(isOpen()).toBe(false)

  const { engine } = await talk()
  events.emit('tuichuToken', {})
  await settled()
  expect([isOpen(), question(), engine.destroy.mock.calls.length]).toEqual([false, undefined, 1])
})

test.each([
  [{ order_type: 2, order_duration: 125, original_order_duration: 3600 }, ['02:05', '02:04'], '01:00:00'],
  [{ order_type: 2, order_duration: 3600, original_order_duration: 0 }, ['01:00:00', '59:59'], '00:00:00'],
  [{ order_type: 2, order_duration: 0, original_order_duration: 0 }, ['00:00', '00:00'], '00:00:00'],
  [{ order_type: 1, order_duration: 9, original_order_duration: 0 }, ['00:00:00', '00:00:01'], '00:00:00'],
])('the clock follows the order: %o', async (order_data, times, total) => {
  const { call } = await talk({ record: { order_data } })
  await settled(1500)
  const first = call.time.value
  await settled(1000)
  expect([[first, call.time.value], call.total]).toEqual([times, total])
})

test('on iOS the engine rings, and whoever calls hears nothing until somebody comes', async () => {
  app.platform = 'ios'
  const { engine, call } = await open({ isCallee: true })
  expect(engine.playSound).toHaveBeenCalledWith(expect.stringContaining('jietinglingsheng'))
  expect($user.audioElglobal?.paused).not.toBe(false)
  call.answerCall()
  expect(engine.stopSounds).toHaveBeenCalled()

  let allow = () => {}
  const isReady = new Promise<void>((resolve) => {
    allow = resolve
  })
  const quick = await open({ isCallee: true, isReady })
  quick.call.answerCall()
  allow()
  await settled(500)
  expect([quick.engine.join.mock.calls.length, quick.engine.playSound.mock.calls]).toEqual([1, []])

  const ringBack = async () => {
    const { call } = await open()
    await settled(1000)
    return { call, src: $user.audioRoomElglobal?.src ?? '' }
  }
  expect((await ringBack()).src).toBe('')
  app.platform = 'android'
  const heard = await ringBack()
  expect(heard.src).toContain('network_call_ring')
  const volumes = []
  for (const _ of [1, 2]) {
    await heard.call.toggleLoudspeaker()
    volumes.push($user.audioRoomElglobal?.volume)
  }
  expect(volumes).toEqual([0.3, 1])
})

test('whoever cannot be heard reads so until they are, and what they have muted stays so', async () => {
  const { call, engine, side } = await open()
  engine.join.mockResolvedValue(false)
  engine.setMicrophone.mockResolvedValue(false)
  await settled(1000)
  side.tell.personCame('27')
  await call.toggleMicrophone()
  expect([call.isDenied.value, call.isOn.microphone]).toEqual([true, false])

  engine.setMicrophone.mockImplementation(async (isOn) => isOn)
  const lookAway = async () => {
    setForeground(false)
    setForeground(true)
    await settled(0)
  }
  await lookAway()
  expect([call.isDenied.value, call.isOn.microphone]).toEqual([false, true])

  side.tell.deviceLost('microphone')
  expect(call.isDenied.value).toBe(true)
  await lookAway()
  await settled(6000)
  await call.toggleMicrophone()
  side.tell.deviceLost('microphone')
  await lookAway()
  expect([call.isDenied.value, call.isOn.microphone]).toEqual([false, false])
})

test('a log that does not arrive is nothing to those who talk', async () => {
  $user.debug = true
  await talk({ answers: { 'system/FrontLog/create': () => new Response('', { status: 500 }) } })
  expect(told()).toBe('已连接')
})

test('a bad network is told once for as long as it lasts, and whose it is', async () => {
  const { side } = await talk()
  const report = (own: Quality, other: Quality) => {
    notice.value = undefined
    side.tell.quality([
      { person: '15', sending: 1, receiving: own },
      { person: '27', sending: other, receiving: 1 },
    ])
    return told()
  }
  expect([report(2, 2), report(2, 4), report(2, 4), report(3, 4), report(1, 1), report(1, 4)]).toEqual([
    undefined,
    '对方网络比较差',
    undefined,
    '当前网络一般，对方网络比较差',
    undefined,
    '对方网络比较差',
  ])
})
