import { beforeEach, expect, test, vi } from 'vitest'
import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'
import { type PushListeners, push } from '@/platform/vendors/push'
import { guardTappedPushes, startPush } from './push'

let service: PushListeners
let top = ''
const went = vi.fn()

beforeEach(() => {
  went.mockReset()
  vi.useFakeTimers()
  vi.spyOn(push, 'start').mockImplementation(async (listeners) => {
    service = listeners
  })
  for (const way of ['push', 'replace', 'switchTab'] as const)
    vi.spyOn(pages, way).mockImplementation(async (to) => went(way, to) ?? true)
  vi.spyOn(pages, 'isTop').mockImplementation((...paths) => (paths as string[]).includes(top))
  app.platform = 'android'
  startPush()
})

const CALL = 'pages/module_utterance/call'
const CHAT = 'pages/module_utterance/chat'
const HALL = 'pages/module_home/matching/orderHall'
const wallet = { type: 0, url: '/pages/module_my/wallet' }

test.each([
  [{ type: 1, url: '/pages/my/my' }, CALL, ['switchTab', '/pages/my/my']],
  [{ type: '1', url: '/pages/my/my' }, '', ['switchTab', '/pages/my/my']],
  [wallet, '', ['push', '/pages/module_my/wallet']],
  [{ ...wallet, type: '' }, HALL, ['replace', '/pages/module_my/wallet']],
  [wallet, CALL, undefined],
  [{ push_type: 0 }, CALL, ['switchTab', 'pages/home/home']],
  [{ push_type: '2' }, '', ['switchTab', 'pages/recommended/recommended']],
  [{ push_type: 1 }, CALL, undefined],
  [{ push_type: 3, jump_param: '/chat/15/27' }, CALL, ['push', `/${CHAT}?param=/chat/15/27`]],
  [{ type: 7, push_type: 3, jump_param: '/chat/15/27' }, CHAT, ['replace', `/${CHAT}?param=/chat/15/27`]],
  [{ push_type: 4 }, '', undefined],
  [{}, '', undefined],
])('a tapped notification with %j above %j leads to %j', (extras, above, way) => {
  top = above
  service.notification({ notificationEventType: 'notificationArrived', extras })
  expect(went).not.toHaveBeenCalled()
  service.notification({ notificationEventType: 'notificationOpened', extras })
  expect(went.mock.calls).toEqual(way ? [way] : [])
})

test('what is tapped opens only when it is let through', () => {
  const guard = vi.fn()
  guardTappedPushes(guard)
  service.notification({ notificationEventType: 'notificationArrived', extras: wallet })
  expect(guard).not.toHaveBeenCalled()
  service.notification({ notificationEventType: 'notificationOpened', extras: wallet })
  service.systemMessage({ type: 'click', payload: '/pages/my/my' })
  vi.advanceTimersByTime(1000)
  expect(went).not.toHaveBeenCalled()
  for (const [go] of guard.mock.calls) go()
  expect(went).toHaveBeenCalledTimes(2)
  guardTappedPushes((go) => go())
})

test('every notification counts on the icon', () => {
  const badge = vi.spyOn(app, 'setBadge')
  service.notification({ notificationEventType: 'notificationArrived' })
  service.notification({ notificationEventType: 'notificationOpened', extras: wallet })
  const [[first], [second]] = badge.mock.calls
  expect(second).toBe(first + 1)
})

test.each([
  ['android', '/pages/my/my', ['push', '/pages/my/my']],
  ['ios', { payload: '/pages/my/my' }, ['push', '/pages/my/my']],
  ['ios', '{"type":"receive","payload":{"payload":"/pages/my/my"}}', ['push', '/pages/my/my']],
  ['android', undefined, undefined],
] as const)('on %s a tapped system message with %j opens its page a second later', (platform, payload, way) => {
  app.platform = platform
  service.systemMessage({ type: 'click', payload })
  vi.advanceTimersByTime(999)
  expect(went).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(went.mock.calls).toEqual(way ? [way] : [])
})

test.each([
  ['android', '{"title":"晚安","content":"早点休息"}', { title: '晚安', content: '早点休息' }],
  ['android', '早点休息', { content: '早点休息' }],
  ['android', '12', { content: '12' }],
  ['ios', '早点休息', { content: '早点休息' }],
] as const)('on %s a received system message %j is shown', (platform, content, shown) => {
  app.platform = platform
  const show = vi.spyOn(push, 'createLocalNotification')
  service.systemMessage({ type: 'receive', content })
  expect(show).toHaveBeenCalledWith(expect.objectContaining(shown))
})

test('only a message that asks for it brings an Android app to the front, and only from the background', () => {
  const toFront = vi.spyOn(push, 'bringToFront')
  service.customMessage({ extras: { push_type: 4 } })
  vi.spyOn(app, 'isForeground', 'get').mockReturnValue(false)
  service.customMessage({ extras: { push_type: 3 } })
  service.customMessage({})
  expect(toFront).not.toHaveBeenCalled()
  service.customMessage({ extras: { push_type: '4' } })
  expect(toFront).toHaveBeenCalledOnce()
})
