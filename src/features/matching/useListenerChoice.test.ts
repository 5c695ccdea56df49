import { beforeEach, expect, test } from 'vitest'
import { $store } from '@/common/store'
import { fakeService, openPageWith, paths, settled, signIn, told } from '@/common/testing'
import type { TeacherCard } from '@/features/listeners/card'
import { events } from '@/platform/events'
import { pages, systemBack } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { matchedCall } from './matchedCall'
import { handOn } from './request'
import { useListenerChoice } from './useListenerChoice'

const CHOICE = 'pages/module_home/matching/matchingSuccess'
const CHAT = 'pages/module_utterance/chat'
const ORDERING = 'match/MatchOrder/getOrderIngV3'
const CONFIRM = 'match/MatchOrder/confirm'
const CHECK = 'im/Mark/verify'
const chat = { data: { url: '/chat/15/27/903' } }

/** Later than a second thought. */
const LATER_MS = 340

const signedUp = (...ids: number[]) => ({ teacher_list: ids.map((id) => ({ id, name: `${id}号` })), tip: '' })
const running = (match_data: object | undefined, coupon_id: unknown = 0) => ({
  data: { order_data: { order_id: 81, page: 'match', coupon_id }, match_data },
})

beforeEach(() => signIn())

test('what led here stands on the page before it has read anything', async () => {
  fakeService({ [ORDERING]: () => new Promise(() => {}) })
  handOn({ match_data: { teacher_list: [{ id: 27, name: '知夏' } as TeacherCard], count_down_ms: 0 } })
  const choice = await openPageWith(CHOICE, useListenerChoice)
  expect([choice.state, choice.listeners.length]).toEqual(['ready', 1])
})

async function open(ordering: object, answers = {}) {
  const service = fakeService({ [ORDERING]: ordering, [CHECK]: chat, [CONFIRM]: chat, ...answers })
  const choice = await openPageWith(CHOICE, useListenerChoice)
  await settled()
  const shown = () => choice.listeners.map(({ id }) => id)
  return { choice, shown, ...service }
}

test('whoever is choosing stays where the service tells nothing', async () => {
  const { choice } = await open({ code: 406, data: null })
  expect([choice.state, pages.top?.path]).toEqual(['failed', CHOICE])
})

test('whoever signs up later stands beneath, and no card moves from its place', async () => {
  const { choice, shown, answers } = await open(running(signedUp(27, 28)))
  expect([choice.state, choice.count, shown()]).toEqual(['ready', 2, [27, 28]])
  answers[ORDERING] = running(signedUp(2001, 28, 2002))
  events.emit('match_sign_up', { type: 'match_sign_up' })
  await settled()
  expect([choice.count, shown()]).toEqual([3, [27, 28, 2001, 2002]])
})

test.each([0, '0', ''])('with the coupon %j the talk itself confirms the choice', async (coupon_id) => {
  const { choice, asked } = await open(running(signedUp(28, 27), coupon_id))
  // The first tap was meant for another card.
  for (const card of choice.listeners) choice.choose(card)
  await settled(LATER_MS)
  expect([asked(CHECK).map(({ fid }) => fid), asked(CONFIRM)]).toEqual([[27], []])
  expect(paths().slice(1)).toEqual([CHOICE, CHAT])
  expect(pages.top?.query).toEqual({ param: '/chat/15/27/903', layer: '2', recommended: '' })
  expect([storage.get('match_order_id'), storage.get('match_teacher_uid'), storage.get('callType')]).toEqual([
    81, 27, 2,
  ])

  await pages.back()
  expect([storage.get('match_order_id'), storage.get('callType')]).toEqual([undefined, undefined])
})

test('a coupon confirms the choice at once, and the chat takes the place of the page', async () => {
  const { choice, asked } = await open(running(signedUp(27), 5003))
  choice.choose(choice.listeners[0])
  await settled(LATER_MS)
  expect([asked(CHECK), asked(CONFIRM)]).toMatchObject([[], [{ order_id: 81, teacher_uid: 27 }]])
  expect(paths().slice(1)).toEqual([CHAT])
  expect([storage.get('match_order_id'), storage.get('callType')]).toEqual([undefined, 2])
})

test.each([
  ['a new connection leads to it', () => Object.assign($store, { client_id: 'new' }), 2],
  ['a back leads to it, and calls nobody', systemBack, undefined],
])('a free talk whose answer is lost is not lost with it: %s', async (_, act, callType) => {
  let arrive = () => {}
  const answer = new Promise<Response>((done) => {
    arrive = () => done(new Response('', { status: 502 }))
  })
  const { choice, answers, asked } = await open(running(signedUp(27, 28), 5003), { [CONFIRM]: () => answer })
  choice.choose(choice.listeners[0])
  await settled(LATER_MS)
  choice.choose(choice.listeners[1])
  await settled(LATER_MS)
  // Nobody leaves while it is handed out.
  systemBack()
  choice.cancel()
  arrive()
  await settled()
  expect([paths().at(-1), storage.get('callType')]).toEqual([CHOICE, undefined])

  // It had been given to the listener all the same, and the request is over.
  Object.assign(answers, { [ORDERING]: { data: {} }, [CONFIRM]: chat })
  act()
  await settled()
  expect(asked(CONFIRM)).toMatchObject([27, 27].map((teacher_uid) => ({ order_id: 81, teacher_uid })))
  expect([paths().slice(1), storage.get('callType')]).toEqual([[CHAT], callType])
})

test('a free talk that was given without an answer opens by itself', async () => {
  const service = await open(running(signedUp(27), 5003), {
    [CONFIRM]() {
      Object.assign(service.answers, { [ORDERING]: { data: {} }, [CONFIRM]: chat })
      return new Response('', { status: 502 })
    },
  })
  service.choice.choose(service.choice.listeners[0])
  await settled(LATER_MS)
  expect(paths().slice(1)).toEqual([CHAT])
})

test('whoever taps another card while a slow chat opens is asked before that one is called', async () => {
  const slowly = () => new Promise<typeof chat>((done) => setTimeout(() => done(chat), 2 * LATER_MS))
  const { choice } = await open(running(signedUp(27, 28)), { [CHECK]: slowly })
  choice.choose(choice.listeners[0])
  await settled(LATER_MS)
  choice.choose(choice.listeners[1])
  await settled(3 * LATER_MS)
  expect([paths().at(-1), matchedCall.claim(27)]).toEqual([CHAT, undefined])
})

test('whoever taps and leaves at once calls nobody', async () => {
  const { choice, asked } = await open(running(signedUp(27)))
  choice.choose(choice.listeners[0])
  await choice.cancel()
  await settled(LATER_MS)
  expect([paths().at(-1), asked(CHECK)]).toEqual(['pages/module_home/matching/cancelListening', []])
})

test.each([
  [0, { [CHECK]: { code: 0, msg: '对方暂时不接收你的消息' } }, '对方暂时不接收你的消息'],
  [5003, { [CONFIRM]: { code: 0, msg: '这位老师没有报名' } }, '这位老师没有报名'],
  [5003, { [CONFIRM]: new Response('', { status: 502 }) }, '网络没有响应，请检查后再试'],
])('with the coupon %j a choice that fails changes nothing', async (coupon_id, answers, text) => {
  const { choice } = await open(running(signedUp(27), coupon_id), answers)
  choice.choose(choice.listeners[0])
  await settled(LATER_MS)
  expect([told(), paths().at(-1), storage.get('callType')]).toEqual([text, CHOICE, undefined])
})

test('after its time a request is over; without one there is nothing to choose', async () => {
  const { choice } = await open(running(signedUp(27)))
  events.emit('match_cancel', { type: 'match_cancel' })
  expect(choice.isOverTime).toBe(true)
  await choice.leavePage()
  expect(paths()).toEqual(['pages/home/home'])

  await open({ data: { init: {} } })
  expect(paths()).toEqual(['pages/home/home'])
})
