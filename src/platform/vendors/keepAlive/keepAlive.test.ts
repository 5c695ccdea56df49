import { expect, test } from 'vitest'
import { phone } from '@/platform/standin/phone'
import { keepAlive as browser } from '.'
import { keepAlive as double } from './double'

const notice = { channelId: 'velqa', channelName: 'Velqa', title: 'Velqa', content: '正在运行' }

test.each([
  ['browser', browser, undefined],
  ['double', double, { ok: true }],
] as const)('%s: tells whether the service runs', async (_, keepAlive, answer) => {
  phone.permissions.notifications = 'granted'
  expect(await keepAlive.onKeep(notice)).toEqual(answer)
})
