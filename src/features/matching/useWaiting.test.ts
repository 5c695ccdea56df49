import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { type fakeService, openStill, paths, settled, signIn, told } from '@/common/testing'
import { events } from '@/platform/events'
import { pages, systemBack } from '@/platform/pages/stack'
import { useWaiting } from './useWaiting'

const ORDERING = 'match/MatchOrder/getOrderIngV3'
const CANCEL = 'match/MatchOrder/cancel'
const RETRY = 'match/MatchOrder/retryOrderV2'
const WAITING = 'pages/module_home/matching/oneMatching'
const silence = () => new Response(null, { status: 502 })
const nothing = { data: {} }
const order = (page: string) => ({ data: { order_data: { order_id: 7, page }, connection_data: { push_count: 3 } } })

async function wait(answers: Parameters<typeof fakeService>[0] = {}) {
  signIn()
  const opened = await openStill(WAITING, useWaiting, { [ORDERING]: order('connection'), ...answers })
  await settled()
  return opened
}

test('hasty backs cancel once, and the page goes with the answer', async () => {
  const { asked } = await wait({ [CANCEL]: () => new Promise((done) => setTimeout(done, 1000, {})) })
  for (let taps = 0; taps < 4; taps++) systemBack()
  await settled(900)
  expect([asked(CANCEL), pages.top?.path]).toEqual([[{ order_id: 7, cancel_id: 6 }], WAITING])
  await settled(200)
  expect(paths()).not.toContain(WAITING)
})

test('a request of which the service tells nothing has not run out, and the page says that it knows nothing', async () => {
  const { page, answers } = await wait({ [ORDERING]: { code: 406, data: null } })
  expect([page.state, page.isTimedOut, pages.top?.path]).toEqual(['failed', false, WAITING])
  answers[ORDERING] = order('connection')
  await page.read()
  expect([page.state, page.told]).toEqual(['ready', 3])
})

test('after a cancellation without an answer nobody stays for a request that is gone', async () => {
  const { answers } = await wait({ [CANCEL]: silence })
  systemBack()
  await settled()
  expect([pages.top?.path, told()]).toEqual([WAITING, '网络没有响应，请检查后再试'])
  answers[ORDERING] = nothing
  systemBack()
  await settled()
  expect(paths()).not.toContain(WAITING)
})

test('a sign-up that was told while the connection was down is followed all the same', async () => {
  const { page, answers, asked } = await wait()
  expect(page.told).toBe(3)
  answers[ORDERING] = silence
  $store.client_id = 'new'
  await settled()
  answers[ORDERING] = order('match')
  const before = asked(ORDERING).length
  await settled(2100)
  expect(asked(ORDERING)).toHaveLength(before + 1)
  expect(pages.top?.path).toBe('pages/module_home/matching/matchingSuccess')
})

test.each([
  ['the service says so', () => events.emit('match_cancel', { type: 'match_cancel' })],
  ['the phone has slept through it', () => events.emit('match_push', { type: 'match_push' })],
])('nobody waits once the time is over: %s', async (_, tell) => {
  const { page, answers, asked } = await wait()
  answers[ORDERING] = nothing
  tell()
  await settled()
  expect(page.isTimedOut).toBe(true)

  answers[RETRY] = silence
  page.retry()
  await settled()
  expect(page.isTimedOut).toBe(true)
  answers[RETRY] = () => {
    answers[ORDERING] = order('connection')
    return silence()
  }
  page.retry()
  await settled()
  expect([page.isTimedOut, asked(RETRY)[1]]).toEqual([false, { order_id: 7 }])

  page.backToForm()
  await settled()
  expect([paths().includes(WAITING), asked(CANCEL)]).toEqual([false, []])
  vi.useRealTimers()
})
