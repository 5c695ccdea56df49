import { beforeEach, expect, test, vi } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { matchedCall } from './matchedCall'

const CONFIRM = 'match/MatchOrder/confirm'
const CHOICE = 'pages/module_home/matching/matchingSuccess'
const CHAT = 'pages/module_utterance/chat'

const keys = () => [storage.get('match_order_id'), storage.get('match_teacher_uid'), storage.get('match_call_success')]

beforeEach(() => {
  signIn()
  matchedCall.forget()
})

test('the chosen listener is called once, and nobody else in their place', () => {
  expect(matchedCall.claim(27)).toBeUndefined()

  matchedCall.choose(27, 2, 81)
  expect([matchedCall.claim('27'), matchedCall.claim(27)]).toEqual([2, undefined])

  matchedCall.choose(27, 2)
  expect([matchedCall.claim(28), matchedCall.claim(27)]).toEqual([undefined, undefined])
})

test('talking to the chosen listener confirms the match, a call with somebody else does not', async () => {
  const { asked } = fakeService()
  matchedCall.choose(27, 2, 81)
  await matchedCall.confirm(28)
  expect(asked(CONFIRM)).toEqual([])
  await matchedCall.confirm('27')
  expect(asked(CONFIRM)).toMatchObject([{ order_id: 81, teacher_uid: 27 }])
  expect(keys()).toEqual([undefined, undefined, 1])

  // Confirmed when the listener was chosen.
  matchedCall.choose(27, 2)
  await matchedCall.confirm(27)
  expect(asked(CONFIRM)).toHaveLength(1)
  expect(keys()).toEqual([undefined, undefined, undefined])
})

test('a confirmation without an answer is sent again, as long as the choice holds', async () => {
  vi.useFakeTimers()
  const { answers, asked } = fakeService({ [CONFIRM]: () => new Response('', { status: 502 }) })
  matchedCall.choose(27, 2, 81)
  matchedCall.confirm(27)
  await settled()
  expect([asked(CONFIRM).length, keys()]).toEqual([1, [81, 27, undefined]])
  answers[CONFIRM] = {}
  await settled(3000)
  expect([asked(CONFIRM).length, keys()]).toEqual([2, [undefined, undefined, 1]])

  answers[CONFIRM] = () => new Response('', { status: 502 })
  matchedCall.choose(28, 2, 82)
  matchedCall.confirm(28)
  await settled()
  matchedCall.forget()
  await settled(30_000)
  expect(asked(CONFIRM)).toHaveLength(3)
})

test('after the talk the chat closes the choice beneath it, another chat only itself', async () => {
  fakeService()
  await openPageWith('pages/module_home/matching/releaseOrder', () => {})
  await pages.push(CHOICE)
  await pages.push(CHAT, { param: '/chat/15/27/903' })
  matchedCall.choose(27, 2, 81)
  expect(matchedCall.leaveChat()).toBe(1)
  await matchedCall.confirm(27)

  await pages.push(CHAT, { param: '/chat/15/28/904' })
  await pages.back(matchedCall.leaveChat())
  expect(paths().slice(2)).toEqual([CHOICE, CHAT])
  await pages.back(matchedCall.leaveChat())
  expect(paths().at(-1)).toBe('pages/module_home/matching/releaseOrder')
  expect(keys()).toEqual([undefined, undefined, undefined])
})
