import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/common/api'
import type { PagePath } from '@/common/routes'
import { ann, FakeSocket, fakeService, newest, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { dialog, dismissDialog, notice } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { $store } from '.'

const show = (page: PagePath) => pages.relaunch(page)
let asked: ReturnType<typeof fakeService>['sent']

beforeEach(() => {
  vi.useFakeTimers()
  asked = fakeService().sent
  signIn()
  $store.Open()
})

test('a connection is bound to the person and kept alive', () => {
  $store.is_tokenPop = true
  const socket = newest().accept()
  expect($store.is_tokenPop).toBe(false)
  expect(socket.sent).toEqual([{ type: 'bind', uid: 15, client_id: 'c1', client_type: 3, token: 'token' }])
  $user.CurrentToUser.userid = 27
  vi.advanceTimersByTime(12_000)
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

test('a new connection counts what came while there was none, coins too where they have been seen', () => {
  $store.wallet = { money: 0 }
  newest().accept()
  newest().break()
  vi.advanceTimersByTime(2000)
  asked.length = 0
  newest().accept('c2')
  expect(asked.map(({ path }) => path)).toEqual(['user/ImRead/getCount', 'user/Bill/purse'])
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

test('whoever logs in once more does not read that somebody else has', async () => {
  await show('pages/login/login')
  fakeService({ 'user/Bill/purse': { code: 409, msg: '在别处登录' } })
  await api.POSTWALLET()
  newest().accept().push({ type: 'kick_out', msg: '在别处登录' })
  expect([$user.token, dialog.value]).toEqual(['token', undefined])
})
