import { expect, test, vi } from 'vitest'
import { app } from '@/platform/app'
import { type PermissionAnswer, permissions } from '@/platform/device/permissions'
import * as messages from '@/platform/messages'
import { storage } from '@/platform/storage'
import { checkCallAuth, checkphotoLibrary, offerSettings, permisionAuth } from './permissions'

/** The person's answers: to the app's explanation, then to the system. */
function prepare(platform: typeof app.platform, accepts: boolean, answer: PermissionAnswer = 'granted') {
  app.platform = platform
  return {
    explain: vi.spyOn(messages, 'showModal').mockResolvedValue(accepts),
    ask: vi.spyOn(permissions, 'ask').mockResolvedValue(answer),
  }
}

test('Android: explained until the system has said yes', async () => {
  const { explain, ask } = prepare('android', true, 'refused')
  expect(await checkCallAuth()).toBe(false)
  expect([storage.get('RECORD_AUDIO'), storage.get('permissionID')]).toEqual([0, 1])

  ask.mockResolvedValue('granted')
  expect(await checkCallAuth()).toBe(true)
  expect(await checkCallAuth()).toBe(true)
  expect(explain).toHaveBeenCalledTimes(2)
  expect(ask).toHaveBeenCalledTimes(3)
  expect(storage.get('RECORD_AUDIO')).toBe(3)
})

test('Android: who declines the explanation is not asked by the system', async () => {
  const { ask } = prepare('android', false)
  storage.set('CAMERA', 1)
  expect(await permisionAuth('CAMERA')).toBe(false)
  expect(ask).not.toHaveBeenCalled()
  expect([storage.get('CAMERA'), storage.get('permissionID')]).toEqual([1, 0])
})

test('Android: choosing pictures is explained twice and asks the system nothing', async () => {
  const { explain, ask } = prepare('android', true)
  for (let pick = 0; pick < 4; pick++) expect(await checkphotoLibrary('album')).toBe(true)
  expect(explain).toHaveBeenCalledTimes(2)
  expect(ask).not.toHaveBeenCalled()
})

test.each([
  ['ios', 'record', 'refused', 'microphone', false, 1],
  ['ios', 'camera', 'granted', 'camera', true, 0],
  ['ios', 'push', 'refused', undefined, true, undefined],
] as const)('%s: %s %s by the system', async (platform, name, answer, asked, result, wayOut) => {
  const { explain, ask } = prepare(platform, false, answer)
  expect(await permisionAuth(name)).toBe(result)
  expect(explain).not.toHaveBeenCalled()
  expect(ask.mock.calls).toEqual(asked ? [[asked]] : [])
  expect(storage.get('permissionID')).toBe(wayOut)
})

test('where the system has said no, the phone’s settings are offered once', async () => {
  const { explain } = prepare('android', true, 'blocked')
  const openSettings = vi.spyOn(permissions, 'openSettings').mockResolvedValue()
  // The right was granted, then taken back in the settings: no explanation comes first.
  storage.set('RECORD_AUDIO', 3)
  expect(await checkCallAuth()).toBe(false)
  expect(await offerSettings('需要麦克风')).toBe(false)
  expect(openSettings).toHaveBeenCalledOnce()

  explain.mockResolvedValue(false)
  await offerSettings('需要麦克风')
  await offerSettings('需要麦克风')
  expect(explain).toHaveBeenCalledTimes(2)
  expect(openSettings).toHaveBeenCalledOnce()
})
