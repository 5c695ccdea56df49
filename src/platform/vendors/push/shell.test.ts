import { JPush } from 'capacitor-plugin-jpush'
import { expect, test, vi } from 'vitest'
import { push } from './shell'

vi.mock('capacitor-plugin-jpush', () => ({
  JPush: {
    addListener: vi.fn(),
    startJPush: vi.fn(),
    getRegistrationID: async () => ({ registrationId: 'phone-1' }),
    setAlias: vi.fn(async () => {}),
  },
}))
vi.mock('@/platform/shell/phone', () => ({ phone: { addListener: vi.fn() } }))

test('a phone is tied to its newest person, however often the network fails meanwhile', async () => {
  vi.useFakeTimers()
  const { startJPush, setAlias } = vi.mocked(JPush)
  setAlias.mockRejectedValueOnce(new Error('6002')).mockRejectedValueOnce(new Error('6002'))
  const listener = vi.fn()
  push.start({ connection: listener, notification: listener, customMessage: listener, systemMessage: listener }, true)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(startJPush, 'nobody is signed in').not.toHaveBeenCalled()

  await push.setAlias('prod_15')
  await vi.advanceTimersByTimeAsync(0)
  await push.setAlias('prod_16')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(setAlias.mock.calls.map(([{ alias }]) => alias)).toEqual(['prod_15', 'prod_16', 'prod_16'])
})
