import { beforeEach, expect, test, vi } from 'vitest'
import type { AppEvents } from '@/common/events'
import type { PagePath } from '@/common/routes'
import { $store } from '@/common/store'
import { fakeService, newest, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { dialog, dismissDialog } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { joinFeatures } from './joinFeatures'

const show = (page: PagePath) => pages.relaunch(page)
let asked: ReturnType<typeof fakeService>['sent']

joinFeatures()

beforeEach(() => {
  vi.useFakeTimers()
  asked = fakeService().sent
  signIn()
  $store.Open()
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
  { type: 'message', on: CHAT, raises: ['UserChat'], counts: true },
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

test('ids count as numbers, however they come', async () => {
  await show(CHAT)
  $user.CurrentToUser.userid = 27
  const emit = vi.spyOn(events, 'emit')
  newest().accept().push({ type: 'text', msg: '7', tid: '27', fid: 15, push_mid: '8' })
  $user.CurrentToUser.userid = 0
  expect(emit).toHaveBeenCalledWith('UserChat', { type: 'text', msg: '7', tid: 27, fid: 15, push_mid: 8 })
})

test.each([
  ['yunxin_called', 'getUserYunxinCall'],
  ['tx_called', 'getUserTencentCall'],
  ['qn_called', 'getQnCall'],
] as const)('%s makes the app ask who calls, once for a burst where many may come', async (type, member) => {
  const fetchCall = vi.spyOn($user, member).mockImplementation(() => {})
  const socket = newest().accept()
  socket.push({ type })
  if (type === 'qn_called') socket.push({ type })
  await vi.advanceTimersByTimeAsync(300)
  expect(fetchCall).toHaveBeenCalledOnce()
})
