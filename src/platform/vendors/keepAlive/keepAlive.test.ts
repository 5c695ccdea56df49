/*
 * Puts the same three calls to the browser's port and to the double, and compares the answers in
 * order.
 */
import { expect, test } from 'vitest'
import { phone } from '@/platform/standin/phone'
import { keepAlive as browser } from '.'
import { keepAlive as double } from './double'

const notice = { channelId: 'velqa', channelName: 'Velqa', title: 'Velqa', content: '正在运行' }

test.each([
  ['browser', browser, [undefined, undefined, undefined]],
  ['double', double, [{ ok: true }, { isIgnoring: true }, { ok: 1, msg: 'success' }]],
] as const)('%s: tells whether the service runs, and whether the phone spares it', async (_, keepAlive, answers) => {
  Object.assign(phone.permissions, { notifications: 'granted', battery: 'granted' })
  // Called without their object, so an implementation that relies on this would fail here.
  const { onKeep, isSpared, askToSpare } = keepAlive
  expect([await onKeep(notice), await isSpared(), await askToSpare()]).toEqual(answers)
})
