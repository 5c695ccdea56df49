import { beforeEach, expect, test, vi } from 'vitest'
import { phone } from '@/platform/standin/phone'
import { tap } from '@/platform/testing/tap'
import { permissions as browser, type Permissions } from '.'
import { permissions as double } from './double'

const getUserMedia = vi.fn()
/** Whether there is a device that may be used. */
const offer = (isThere: boolean) =>
  getUserMedia[isThere ? 'mockResolvedValue' : 'mockRejectedValue']({ getTracks: () => [] })

/** What the person does when the system asks: a browser keeps that question to itself. */
const sides: [string, Permissions, (allows: boolean) => unknown][] = [
  ['browser', browser, offer],
  ['double', double, (allows) => tap(allows ? '仅在使用该应用时允许' : '拒绝，不再询问')],
]

beforeEach(() => {
  phone.permissions = {}
  offer(true)
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia } })
})

test.each(sides)(
  '%s: the person decides on the microphone and the camera, each for itself',
  async (_, system, answer) => {
    answer(true)
    expect(await system.ask('microphone')).toBe('granted')
    answer(false)
    expect(await system.ask('camera')).toBe('blocked')
    expect(await system.ask('camera')).toBe('blocked')

    // Allowed, but there is none, or another app has it.
    offer(false)
    expect(await system.ask('microphone')).toBe('blocked')
  },
)
