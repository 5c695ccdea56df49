import { expect, test, vi } from 'vitest'
import { tap } from '@/platform/testing/tap'
import { push as browser, type Push } from '.'
import { push as double } from './double'

const sides: [string, Push][] = Object.entries({ browser, double })

test.each(sides)('%s: who is connected has an id; a tap on the phone’s own notification is told', async (_, push) => {
  const listeners = { connection: vi.fn(), notification: vi.fn(), customMessage: vi.fn(), systemMessage: vi.fn() }
  expect(await push.getRegistrationID()).toBeUndefined()
  vi.useFakeTimers()
  await push.start(listeners, true)
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  await push.setAlias('prod_15')
  const isConnected = listeners.connection.mock.lastCall?.[0] === true
  expect(Boolean(await push.getRegistrationID())).toBe(isConnected)

  const shown = push.createLocalNotification({ content: '早点休息', payload: 15 })
  await tap('Velqa 早点休息')
  await shown
  expect(listeners.systemMessage.mock.calls).toEqual(isConnected ? [[{ type: 'click', payload: 15 }]] : [])
})
