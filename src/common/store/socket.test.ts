import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { AppEvents } from '@/common/events'
import type { PagePath } from '@/common/routes'
import { fakeService } from '@/common/testing/fakeService'
import { FakeSocket, newest } from '@/common/testing/fakeSocket'
import { startBlankPages } from '@/common/testing/pages'
import { ann } from '@/common/testing/people'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { dialog, dismissDialog, notice } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { $store } from '.'

const show = (page: PagePath) => pages.relaunch(page)
let asked: ReturnType<typeof fakeService>['sent']

await startBlankPages()

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  FakeSocket.all = []
  await show('pages/home/home')
  asked = fakeService({}, { session: $user, store: $store, pages }).sent
  $user.debug = false
  $user.setUserInfoStorage(ann, 'token')
  $store.Close()
  $store.Open()
})

afterEach(() => {
  $user.setUserInfoStorage(false)
  $store.Close()
  vi.advanceTimersByTime(10_000)
  dismissDialog()
  vi.useRealTimers()
})

test('a connection is bound to the person and kept alive', () => {
  $store.is_tokenPop = true
  const socket = newest().accept()
  expect($store.is_tokenPop).toBe(false)
  expect(socket.sent).toEqual([{ type: 'bind', uid: 15, client_id: 'c1', client_type: 3, token: 'token' }])
  $user.CurrentToUser.userid = 27
  vi.advanceTimersByTime(12_000)
  $user.CurrentToUser.userid = 0
  expect(socket.sent.slice(1)).toEqual(Array(2).fill({ type: 'beat', tid: 15, fid: 0, text: 'beat' }))
  expect([$store.client_id, $user.client_id, storage.get('client_id')]).toEqual(['c1', 'c1', 'c1'])
})

test('a service that refuses the binding is asked again every 2 seconds, not at once', () => {
  const socket = newest().accept()
  const refuse = socket.send
  socket.send = (text) => {
    refuse.call(socket, text)
    if (text.includes('"bind"')) queueMicrotask(() => socket.push({ type: 'bind_error', client_id: 'c1' }))
  }
  socket.push({ type: 'bind_error', client_id: 'c1' })
  return vi.advanceTimersByTimeAsync(9000).then(() => expect(socket.count('bind')).toBe(5))
})

test('a lost connection is looked for every 2 seconds, with a word at the fourth attempt', () => {
  newest().accept().break()
  vi.advanceTimersByTime(7900)
  expect(FakeSocket.all).toHaveLength(4)
  expect(notice.value).toBeUndefined()
  vi.advanceTimersByTime(100)
  expect(notice.value?.title).toBe('系统响应需要时间，请刷新页面后重试')
  newest().accept('c2')
  vi.advanceTimersByTime(10_000)
  expect(FakeSocket.all).toHaveLength(5)
  expect([$store.IsOpen, $store.client_id, $store.reconnetime_num]).toEqual([true, 'c2', 0])
})

test('a new connection counts what came while there was none', () => {
  newest().accept()
  newest().break()
  vi.advanceTimersByTime(2000)
  asked.length = 0
  newest().accept('c2')
  expect(asked.map(({ path }) => path)).toEqual(['user/ImRead/getCount'])
})

test('there is one connection, however often it is asked for', () => {
  const first = newest()
  $store.Open()
  expect(first.readyState).not.toBe(FakeSocket.OPEN)
  const second = newest().accept()
  $store.Open()
  expect([first === second, newest() === second, FakeSocket.all.length]).toEqual([false, true, 2])
})

test('what a replaced connection still reports changes nothing', () => {
  const old = newest().accept()
  $store.Close()
  $store.Open()
  const next = newest().accept('c2')
  old.push({ type: 'kick_out', msg: '在别处登录' })
  old.break()
  vi.advanceTimersByTime(6000)
  expect([$user.token, $store.IsOpen, $store.client_id]).toEqual(['token', true, 'c2'])
  expect(next.count('beat')).toBe(1)
  expect(FakeSocket.all).toHaveLength(2)
})

test('nobody signed in: the search for a connection ends', () => {
  newest().accept()
  events.on('tuichuToken', $store.Close)
  $user.setUserInfoStorage(false)
  events.off('tuichuToken', $store.Close)
  newest().break()
  vi.advanceTimersByTime(10_000)
  expect(FakeSocket.all).toHaveLength(1)
  $user.setUserInfoStorage(ann, 'token')
  $store.Open()
  newest().break()
  vi.advanceTimersByTime(2000)
  expect(FakeSocket.all).toHaveLength(3)
})

const CHAT = 'pages/module_utterance/chat'
const TAB = 'pages/recommended/recommended'

test.each<{ type: string; on: PagePath; raises?: (keyof AppEvents)[]; counts?: boolean }>([
  { type: 'text', on: CHAT, raises: ['UserChat'] },
  { type: 'text', on: TAB },
  { type: 'pull_new', on: TAB, raises: ['sockMessageCount'], counts: true },
  { type: 'teacher_message', on: 'pages/module_utterance/historyfk', raises: ['sockMessageCount'], counts: true },
  { type: 'message', on: 'pages/module_utterance/history', raises: ['sockMessageCount'], counts: true },
  { type: 'message', on: 'pages/home/home', counts: true },
  { type: 'refresh', on: TAB, raises: ['pagesPushNewUser'], counts: true },
  { type: 'refresh', on: CHAT, raises: ['UserChat'] },
  { type: 'refresh', on: 'pages/module_utterance/videoCall' },
  { type: 'pay', on: 'pages/module_utterance/payService', raises: ['pay', 'payService_pay'] },
  { type: 'pay', on: 'pages/module_utterance/payment', raises: ['UserChat', 'pay'] },
  { type: 'rtc_call_cancel', on: 'pages/module_utterance/roomTx', raises: ['tx_call_cancel'] },
  { type: 'yunxin_call_cancel', on: 'pages/home/home', raises: ['yunxin_call_cancel'] },
  { type: 'match_sign_up', on: 'pages/module_home/matching/matchingSuccess', raises: ['match_sign_up'] },
  { type: 'match_push', on: 'pages/module_home/matching/matchingSuccess' },
  { type: 'check', on: 'pages/module_my/becomeExcellent', raises: ['become_check'] },
  { type: 'called', on: CHAT },
  { type: 'toString', on: CHAT },
])('$type on $on raises $raises', async ({ type, on, raises = [], counts = false }) => {
  await show(on)
  $user.CurrentToUser.userid = 27
  const socket = newest().accept()
  const emit = vi.spyOn(events, 'emit')
  asked.length = 0
  socket.push({ type, msg: 'ok' })
  socket.push('no JSON')
  await vi.advanceTimersByTimeAsync(300)
  $user.CurrentToUser.userid = 0
  expect(emit.mock.calls).toEqual(raises.map((name) => [name, { type, msg: 'ok' }]))
  expect(asked.map(({ path }) => path)).toEqual(counts ? ['user/ImRead/getCount'] : [])
})

test('a burst of signals is handled once, with the last one', async () => {
  await show('pages/module_home/matching/orderHall')
  const socket = newest().accept()
  const emit = vi.spyOn(events, 'emit')
  socket.push({ type: 'match_take', msg: '1' })
  vi.advanceTimersByTime(200)
  socket.push({ type: 'match_take', msg: '2' })
  vi.advanceTimersByTime(1000)
  expect(emit).toHaveBeenCalledExactlyOnceWith('match_take', { type: 'match_take', msg: '2' })
})

test('news are offered once at a time, and never to somebody in a call', async () => {
  const socket = newest().accept()
  const news = { type: 'PushNewUser', msg: '有新用户' }
  await show('pages/module_utterance/callh5')
  socket.push(news)
  expect(dialog.value).toBeUndefined()

  await show('pages/home/home')
  socket.push(news)
  socket.push(news)
  expect(dialog.value).toMatchObject({ content: '有新用户', confirmText: '查看' })
  dismissDialog()
  await vi.advanceTimersByTimeAsync(0)
  expect(dialog.value).toBeUndefined()
  socket.push(news)
  expect(dialog.value).toBeDefined()
})

test.each<{ on: PagePath; leadsTo: PagePath }>([
  { on: 'pages/module_my/wallet', leadsTo: 'pages/home/home' },
  { on: 'pages/module_home/news', leadsTo: 'pages/module_home/news' },
])('signed in elsewhere on $on: out, told why, then on $leadsTo', async ({ on, leadsTo }) => {
  await show(on)
  newest().accept().push({ type: 'kick_out', msg: '在别处登录' })
  expect([$user.token, $store.is_tokenPop]).toEqual(['', true])
  expect(dialog.value).toMatchObject({ content: '在别处登录', showCancel: false })
  dismissDialog()
  await vi.advanceTimersByTimeAsync(0)
  expect([pages.top?.path, $store.is_tokenPop]).toEqual([leadsTo, false])
})
