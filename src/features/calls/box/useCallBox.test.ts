import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import type { CallRoom } from '@/common/callRecords'
import { ann, ben, confirm, fakeService, lea, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { currentCall, keepCall } from '@/features/calls/records'
import { matchedCall } from '@/features/matching/matchedCall'
import { permissions } from '@/platform/device/permissions'
import { events } from '@/platform/events'
import { dialog } from '@/platform/messages'
import { pages, systemBack } from '@/platform/pages/stack'
import { callEngines } from '@/platform/vendors/callEngines'
import type { CallableRoom } from './terms'
import { useCallBox } from './useCallBox'

const CREATE = 'rtc/CallLog/createV2'
const ORDER = 'order/Order/create'
const room = { token: 't', channelName: 'room', myUid: 15, callUser: { id: 27, nickname: '知夏' } }
const price = { is_minute: true, price: 2, is_order_frist: false, first_order_minute: 0, services_id: 27 }
const menu = (selected = 1) => ({
  data: { rtc_list: [1, 2, 3, 4].map((type) => ({ type, name: `${type}`, show: 1, is_select: type === selected })) },
})

let service: ReturnType<typeof fakeService>

beforeEach(() => {
  signIn()
  vi.spyOn(permissions, 'ask').mockResolvedValue('granted')
  vi.spyOn(callEngines, 'isAvailable').mockResolvedValue(true)
  service = fakeService({
    'system/System/getRtc': menu(),
    [ORDER]: { data: { order_id: 'T1' } },
    [CREATE]: { data: room },
    'rtc/QiniuRtc/create': { data: room },
    'rtc/Tencent/create': { data: room },
  })
})

async function openBox(terms: Partial<CallableRoom> = { userCall: {}, callInfo: price }) {
  const conversation: CallableRoom = reactive({
    mark_id: '903',
    userinfo: ann,
    to_userinfo: lea,
    isVideoOrder: false,
    videoMinutes: 0,
    ...terms,
  })
  const hands = {
    readTerms: vi.fn(async () => void Object.assign(conversation, terms)),
    orderVideo: vi.fn(),
    showVideos: vi.fn(),
    onClose: vi.fn(),
  }
  const box = await openPageWith('pages/module_utterance/chat', () => useCallBox(conversation, hands))
  await box.open()
  return { box, conversation, hands }
}

const calledPage = () => pages.top?.url.replace('/pages/module_utterance/', '')

test.each([
  [1, CREATE, { receiver_uid: 27, type: 0 }, 'call?toAccid=15&requestId=15&isVideo=1&channelId=room'],
  [2, 'rtc/QiniuRtc/create', { order_id: 'T1', type: 0 }, 'roomQn?fid=27&startID=15&oid=T1&type=1'],
  [3, 'rtc/Tencent/create', { receiver_uid: 27, type: 0 }, 'roomTx?toAccid=15&requestId=15&isVideo=1&channelId=room'],
])('a double tap on line %i orders minutes and calls once', async (type, create, fields, page) => {
  service.answers['system/System/getRtc'] = menu(type)
  const { box, hands } = await openBox()
  await Promise.all([box.call(), box.call()])
  expect(service.asked(ORDER)).toMatchObject([{ teacher_id: 27, mark_id: '903', service_id: 27, coupons_id: '' }])
  expect(service.asked(create)).toMatchObject([{ mark_id: '903', client_type: 3, ...fields }])
  expect([calledPage(), box.isOpen, hands.onClose.mock.calls.length]).toEqual([page, false, 1])
})

test('what has been paid for is used; a video call needs an order of its own', async () => {
  const userCall = { call_package_status: true, order_id: 'P7' }
  const { box, conversation, hands } = await openBox({ userCall })
  box.choose(box.lines?.[1])
  await box.call()
  expect([service.asked(ORDER), service.asked('rtc/QiniuRtc/create')]).toMatchObject([[], [{ order_id: 'P7' }]])

  await pages.back()
  await box.open()
  box.choose(box.lines?.[3])
  const refused = box.call()
  await settled()
  expect(dialog.value).toMatchObject({ content: '您未购买视频服务，无法进行视频通话。是否前往下单？' })
  confirm()
  await refused
  expect([hands.showVideos.mock.calls.length, service.asked(CREATE)]).toEqual([1, []])

  conversation.isVideoOrder = true
  await box.callVideo()
  expect([service.asked(CREATE), calledPage()]).toMatchObject([
    [{ type: 1 }],
    'videoCall?toAccid=15&requestId=15&isVideo=2&channelId=room',
  ])
})

test.each([{}, { userCall: {}, callInfo: { ...price, price: undefined } }])(
  'nothing is ordered before it is known what is paid for, nor at a price that nobody has seen: %o',
  async (terms) => {
    const { box, conversation, hands } = await openBox(terms)
    await box.call()
    expect([told(), hands.readTerms.mock.calls.length]).toEqual(['网络没有响应，请检查后再试', 2])
    hands.readTerms.mockImplementation(async () => void Object.assign(conversation, { userCall: {}, callInfo: price }))
    await box.call()
    expect(service.asked(ORDER)).toEqual([])
    await box.call()
    expect(service.asked(ORDER)).toHaveLength(1)
  },
)

test.each([
  [ORDER, 3],
  ['rtc/Tencent/create', 1],
])('only where the third line itself fails, the service chooses another one: %s', async (refused, type) => {
  service.answers[refused] = { code: 0, msg: '稍后再试' }
  const { box } = await openBox()
  box.choose(box.lines?.[2])
  await box.call()
  await settled()
  expect(box.line?.type).toBe(type)
})

test('somebody who has no price is called under what the service orders', async () => {
  const { box } = await openBox({ userCall: {}, to_userinfo: ben })
  await box.call()
  expect([service.asked(ORDER).length, calledPage()?.split('?')[0]]).toEqual([1, 'call'])
})

test('a minute whose price has changed while the box stood open is not paid before it has been read', async () => {
  const { box, conversation, hands } = await openBox()
  hands.readTerms.mockImplementation(async () => {
    Object.assign(conversation, { userCall: {}, callInfo: { ...price, price: 3.5 } })
  })
  await box.call()
  expect([told(), service.asked(CREATE), box.isOpen]).toEqual(['通话价格有更新，请确认后再拨打', [], true])
  await box.call()
  expect(calledPage()?.split('?')[0]).toBe('call')
})

test.each([
  ['a free first call, which has no price before it is ordered', { is_order_frist: true, price: 0 }, price],
  ['minutes that have no price any more once they are paid for', price, { price: undefined }],
])('the first tap places %s', async (_, seen, since) => {
  const { box, conversation, hands } = await openBox({ userCall: {}, callInfo: { ...price, ...seen } })
  hands.readTerms.mockImplementation(async () => {
    conversation.callInfo = { ...price, ...since }
  })
  await box.call()
  expect([service.asked(ORDER).length, calledPage()?.split('?')[0]]).toEqual([1, 'call'])
})

test.each([CREATE, ORDER])(
  'what was ordered for a call that did not come about pays for the next one: %s',
  async (lost) => {
    service.answers[lost] = new Response('', { status: 502 })
    const { box, conversation, hands } = await openBox()
    hands.readTerms.mockImplementation(async () => {
      conversation.userCall = { call_status: true, is_first_order_call: true, order_id: 'T1' }
    })
    await box.call()
    Object.assign(service.answers, { [ORDER]: { data: { order_id: 'T1' } }, [CREATE]: { data: room } })
    await box.call()
    expect([service.asked(ORDER).length, calledPage()?.split('?')[0]]).toEqual([1, 'call'])
  },
)

test('whoever was chosen in a match is called as soon as the box is there, once', async () => {
  matchedCall.choose(27, 2)
  const { box } = await openBox()
  expect(paths().at(-1)).toBe('pages/module_utterance/call')
  await pages.back()
  await box.open()
  expect([paths().length, box.isOpen]).toEqual([2, true])
})

test('whoever asks more by now than their card in a match did is called only after one more tap', async () => {
  matchedCall.choose(27, 1.5)
  const { box } = await openBox()
  expect([told(), service.asked(ORDER)]).toEqual(['通话价格有更新，请确认后再拨打', []])
  await box.call()
  expect(calledPage()?.split('?')[0]).toBe('call')
})

test.each([
  [{ code: 402, msg: '余额不足' }, '余额不足'],
  [{ code: 101, msg: '余额不足' }, '余额不足'],
])('who lacks coins for a minute is led to some, and then calls on the first line: %o', async (answer, content) => {
  service.answers[ORDER] = answer
  const { box } = await openBox()
  box.choose(box.lines?.[2])
  await box.call()
  expect([dialog.value, service.asked('rtc/Tencent/create')]).toMatchObject([{ content }, []])
  confirm()
  await settled()
  expect(box.isRecharging).toBe(true)
  await box.onRecharged()
  expect([box.isRecharging, box.line?.type]).toEqual([false, 1])
})

test.each([
  ['without an order', ORDER, { code: 5, msg: '老师休息了' }, '老师休息了'],
  ['with an order that has no number', ORDER, { data: {} }, '订单参数错误'],
  ['without a room', CREATE, { data: {} }, '房间号错误!'],
  ['when nothing is heard', CREATE, new Response('', { status: 502 }), '网络没有响应，请检查后再试'],
])('nobody is called %s', async (_, path, answer, text) => {
  service.answers[path] = answer
  const { box } = await openBox()
  await box.call()
  expect([told(), paths().length, box.isCalling]).toEqual([text, 2, false])
})

test('a build without an engine says so before anything is ordered', async () => {
  vi.mocked(callEngines.isAvailable).mockResolvedValue(false)
  const { box } = await openBox()
  await box.call()
  expect([told(), service.asked(ORDER)]).toEqual(['请用手机端拨打电话!', []])
})

test('who is busy is left in peace, and the chat shows why; who is offline makes the app look at its own line once', async () => {
  const check = vi.spyOn($user, 'getWebsocketisOnline').mockImplementation(async () => {})
  service.answers[CREATE] = { code: 408, msg: '对方不在线' }
  const { box } = await openBox()
  await box.call()
  await box.call()
  expect([told(), check.mock.calls]).toEqual(['对方不在线', [[1]]])

  const changed = vi.fn()
  const stop = events.on('initChat', changed)
  vi.useFakeTimers()
  service.answers[CREATE] = { code: 406, msg: '对方正在通话中' }
  const busy = box.call()
  await settled(1400)
  await busy
  expect([told(), box.isOpen]).toEqual(['对方正在通话中', true])
  await settled(200)
  expect([box.isOpen, changed.mock.calls]).toEqual([false, [[{ msg: '聊天内容更新' }]]])
  stop()
})

test('who has left while the phone was being dialled lets nobody ring, and keeps the call that came in', async () => {
  service.answers['rtc/CallLog/end'] = new Response('', { status: 502 })
  service.answers[CREATE] = async () => {
    await pages.back()
    keepCall('netease', { channelName: 'another' } as CallRoom)
    return { data: room }
  }
  const { box } = await openBox()
  vi.useFakeTimers()
  const calling = box.call()
  await settled(2000)
  await calling
  // It is told once more what it has not heard.
  expect([paths().length, service.asked('rtc/CallLog/end').slice(1)]).toMatchObject([1, [{ channel_name: 'room' }]])
  expect(currentCall('netease').channelName).toBe('another')
})

test('a back takes the call back while the microphone opens, and while it connects: no page opens, and no phone rings on', async () => {
  const { box } = await openBox()
  let allow = (_: 'granted') => {}
  vi.mocked(permissions.ask).mockReturnValueOnce(
    new Promise((resolve) => {
      allow = resolve
    }),
  )
  const early = box.call()
  await settled()
  systemBack()
  allow('granted')
  await early
  expect([calledPage(), box.isOpen, service.asked(ORDER)]).toEqual(['chat', true, []])

  let answer = (_: object) => {}
  service.answers[CREATE] = () =>
    new Promise((resolve) => {
      answer = resolve
    })
  const calling = box.call()
  await vi.waitFor(() => expect(service.asked(CREATE)).toHaveLength(1))
  systemBack()
  answer({ data: room })
  await calling
  expect([calledPage(), box.isOpen]).toEqual(['chat', true])
  expect(service.asked('rtc/CallLog/end')).toMatchObject([{ channel_name: 'room' }])
})
