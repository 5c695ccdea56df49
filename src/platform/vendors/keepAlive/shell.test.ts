/*
 * Follows the one service through a call that ends behind another app, with the phone's functions
 * mocked.
 */
import { expect, test, vi } from 'vitest'
import { setForeground } from '@/platform/app'
import { phone } from '@/platform/shell/phone'
import { keepAlive } from './shell'

vi.mock('@/platform/shell/phone', () => ({ phone: { showNotice: vi.fn(), stayAwake: vi.fn() } }))

test('a call that ends behind another app is over among the notifications too', async () => {
  const started = vi.mocked(phone.stayAwake)
  const kinds = () => started.mock.calls.map(([{ kind }]) => kind)
  await keepAlive.onKeep({ channelId: 'velqa', channelName: 'Velqa', title: 'Velqa', content: '正在运行' })
  await keepAlive.holdMicrophone(true)
  // First the connection's kind, then the microphone's, which replaces it.
  expect(kinds()).toEqual([2 ** 30, 2 ** 7])

  setForeground(false)
  await keepAlive.holdMicrophone(false)
  // In the background only the notification changes, and it goes back to the notice given to
  // onKeep.
  expect(phone.showNotice).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 1, content: '正在运行' }))
  expect(started).toHaveBeenCalledTimes(2)

  setForeground(true)
  // The show itself starts this change and hands back no promise to await.
  await vi.waitFor(() => expect(kinds()).toEqual([2 ** 30, 2 ** 7, 2 ** 30]))
})
