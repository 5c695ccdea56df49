// @vitest-environment node
import { expect, test, vi } from 'vitest'
import { ask } from '../testing'
import { done, type Subject } from './subject'

test('what is to happen later happens once, and not in the next world', () => {
  // Has to come before the service sets its timer, or that one would run on the real clock.
  vi.useFakeTimers()
  const alarm: Subject = {
    paths: {
      alarm({ after, send }) {
        after(1000, () => send(15, { type: 'rings' }))
        return done()
      },
    },
  }
  const service = ask('', { alarm })
  service(15, 'alarm')
  // Five times the delay, so a timer that repeats would show.
  vi.advanceTimersByTime(5000)
  expect(service.frames).toEqual([[15, { type: 'rings' }]])

  // This second alarm is still waiting when the scene changes, so the count stays at 1.
  service(15, 'alarm')
  service.control('scene', {})
  vi.advanceTimersByTime(5000)
  expect(service.frames).toHaveLength(1)
  vi.useRealTimers()
})
