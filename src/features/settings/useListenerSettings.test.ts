import { expect, test } from 'vitest'
import { fakeService, lea, openPageWith, settled, signIn } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { useListenerSettings } from './useListenerSettings'

test('the menu of settings leads to the opening for as long as no packages are open', async () => {
  signIn(lea)
  const STATUS = 'teacher/Package/getPackageStatus'
  const { answers } = fakeService({ [STATUS]: { data: { package: true, package_first: true } } })
  const settings = await openPageWith('pages/module_my/listenersetup', useListenerSettings)
  await settled()
  const packages = () => settings.groups[1].rows.at(-1)
  expect(packages()).toMatchObject({ title: '去开通', path: 'pages/module_utterance/package_open' })
  await pages.push('pages/module_my/services')
  answers[STATUS] = { data: { package: false, package_first: false } }
  await pages.back()
  await settled()
  expect(packages()).toMatchObject({ title: '已设置', path: 'pages/module_my/set_server' })
})
