import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { $store } from '@/common/store'
import { openStill, settled, signIn, told } from '@/common/testing'
import { isNewer } from '@/common/tools/versions'
import { app } from '@/platform/app'
import { installer } from '@/platform/device/installer'
import { plugIn } from '@/platform/port'
import { ABOUT, HOME, useAppUpdate } from './useAppUpdate'
import { useUpdatePage } from './useUpdatePage'

const VERSION = 'system/System/getVersion'
const newer = {
  version: '3.2.0',
  home_pop: true,
  version_pop: true,
  update_type: '1',
  android_down_url: 'https://velqa.test/velqa-3.2.0.apk',
}

test.each([
  ['3.1.1', '3.1.0', true],
  ['3.1.9', '3.1.10', true],
  ['3.1.10', '3.1.9', false],
  ['3.1.0', '3.1.0', false],
  ['3.2.0.1', '3.1.0', false],
  ['', '3.1.0', false],
])('%s is newer than %s: %s', (version, installed, answer) => {
  expect(isNewer(version, installed)).toBe(answer)
})

/** A phone whose downloads run through these whole percents. */
function plugInPhone(percents: number[], status = 200) {
  const told: string[] = []
  const install = vi.fn(async () => true)
  plugIn(installer, async () => ({
    async download(path, onProgress) {
      for (const percent of percents) onProgress(percent / 100 + 0.001)
      return { status: phone.status, path }
    },
    install,
    async tell({ text }) {
      told.push(text)
    },
    async clear() {},
  }))
  const phone = { status, told, install }
  return phone
}

async function openUpdate(place = HOME, data: object = newer) {
  signIn()
  Object.assign(app, { platform: 'android', version: '3.1.0' })
  const isOpen = ref(false)
  const onNone = vi.fn()
  const opened = await openStill('pages/module_my/about', () => useAppUpdate(isOpen, place, onNone), {
    [VERSION]: { data },
  })
  return { ...opened, ...opened.page, isOpen, onNone }
}

test('a forced update: refused it ends the app; after an error page it is offered again', async () => {
  const phone = plugInPhone([0, 1, 5, 12, 20, 31], 500)
  const quit = vi.spyOn(app, 'quit').mockImplementation(() => {})
  const { appUpdate, refuse, accept, isOpen, asked, answers } = await openUpdate()
  await appUpdate()
  expect(asked(VERSION)).toMatchObject([{ versions: '3.1.0' }, { version: '3.1.0' }])
  refuse()
  expect([isOpen.value, quit.mock.calls.length]).toEqual([true, 1])

  answers[VERSION] = {}
  await accept()
  expect([isOpen.value, $store.percent, told()]).toEqual([true, 0, '下载失败，请稍后再试'])
  expect(phone.told).toEqual(['开始下载! ', '正在下载...【1%】', '正在下载...【20%】', '下载失败! '])
  expect(phone.install).not.toHaveBeenCalled()

  phone.status = 200
  await accept()
  expect([isOpen.value, phone.install.mock.calls]).toEqual([false, [[newer.android_down_url]]])
})

test.each([
  ['nothing newer', HOME, { ...newer, version: '' }, 'android'],
  ['not wanted on this page', ABOUT, { ...newer, version_pop: false }, 'android'],
  ['a browser', ABOUT, newer, 'web'],
] as const)('%s: is up to date', async (_, place, data, platform) => {
  const { appUpdate, isOpen, onNone, asked } = await openUpdate(place, data)
  app.platform = platform
  await appUpdate()
  await settled()
  expect([isOpen.value, onNone.mock.calls.length, asked(VERSION).length]).toEqual([
    false,
    1,
    platform === 'web' ? 0 : 1,
  ])
})

test('the update page loads the newer version that the service has named, whatever its address says', async () => {
  const phone = plugInPhone([50])
  const quit = vi.spyOn(app, 'quit').mockImplementation(() => {})
  const { answers, appUpdate } = await openUpdate(HOME, { ...newer, version: '3.1.0' })
  await appUpdate()
  openStill('pages/update/update', useUpdatePage, answers)
  await settled()
  expect(phone.install).not.toHaveBeenCalled()

  answers[VERSION] = { data: newer }
  await appUpdate()
  vi.useRealTimers()
  await openStill('pages/update/update', useUpdatePage, {}, { url: 'https://elsewhere.test/other.apk' })
  await settled()
  expect([phone.install.mock.calls, quit.mock.calls.length]).toEqual([[[newer.android_down_url]], 1])
})
