import { expect, test, vi } from 'vitest'
import { fakeService, openPageWith, paths, settled, signIn } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { useRingBack } from './useRingBack'

test('a call that only rings does so for five seconds, then leads back; nobody is called', async () => {
  vi.useFakeTimers()
  signIn()
  const { sent } = fakeService({ 'im/Mark/getV2FriendData': { data: { id: 27, nickname: '知夏' } } })
  const page = await openPageWith('pages/module_utterance/calldudu', useRingBack, { query: { mark_id: 903 } })
  await settled(4900)
  expect([page.partner.value?.nickname, $user.audioRoomElglobal?.paused]).toEqual(['知夏', false])
  await settled(200)
  expect([paths(), $user.audioRoomElglobal]).toEqual([['pages/home/home'], null])
  expect(sent.map(({ path }) => path)).toEqual(['im/Mark/getV2FriendData'])
})

test('a double tap leaves only the call', async () => {
  signIn()
  fakeService()
  const leave: (() => void)[] = []
  await openPageWith('pages/module_utterance/calldudu', () => leave.push(useRingBack().leave))
  await pages.push('pages/module_utterance/calldudu', { mark_id: 903 })
  leave[1]()
  leave[1]()
  await settled()
  expect(paths()).toEqual(['pages/home/home', 'pages/module_utterance/calldudu'])
})
