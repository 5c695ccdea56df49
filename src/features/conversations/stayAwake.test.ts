import { expect, test, vi } from 'vitest'
import { globalData } from '@/common/globalData'
import { app } from '@/platform/app'
import { permissions } from '@/platform/device/permissions'
import { keepAlive } from '@/platform/vendors/keepAlive'
import { stayAwake } from './stayAwake'

test('the service that keeps the app running is started once it may notify, until it runs', async () => {
  const onKeep = vi.spyOn(keepAlive, 'onKeep').mockResolvedValue({ ok: false })
  const canNotify = vi.spyOn(permissions, 'canNotify').mockResolvedValue(true)
  await stayAwake()
  expect(onKeep).not.toHaveBeenCalled()

  app.platform = 'android'
  canNotify.mockResolvedValueOnce(false)
  await stayAwake()
  expect(onKeep).not.toHaveBeenCalled()

  await stayAwake()
  onKeep.mockResolvedValue({ ok: true })
  for (let visit = 0; visit < 3; visit++) await stayAwake()
  expect(onKeep).toHaveBeenCalledTimes(2)
  expect(globalData.is_JModule_flag).toBe(true)
})
