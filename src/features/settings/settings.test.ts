import { beforeEach, expect, test, vi } from 'vitest'
import { TabIndex } from '@/common/routes'
import { $store } from '@/common/store'
import { ann, fakeService, lea, openPageWith, settled, signIn, told } from '@/common/testing'
import { $user } from '@/common/user'
import { pages } from '@/platform/pages/stack'
import { tabBar } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { describeSize, useCache } from './useCache'
import { useLogOut } from './useLogOut'
import { useSettings } from './useSettings'

const SET = 'user/UserSetup/insertUserSetup'
const LOGOUT = 'user/User/logout'
const settings = [1, 0, 1, 1].map((state, at) => ({ type: at === 3 ? 8 : at, state }))

let service: ReturnType<typeof fakeService>

beforeEach(() => {
  service = fakeService({
    'user/UserSetup/setupV2': { data: settings },
    'user/User/getV2SetupContent': { data: { identity_id: 1 } },
  })
  signIn(lea)
})

async function openSettings(options?: Parameters<typeof useSettings>[0]) {
  const page = await openPageWith('pages/module_my/qssetup', () => useSettings(options))
  await vi.waitFor(() => expect(page.visits.isOn).toBe(true))
  await vi.waitFor(() => expect(page.isListener.value).toBe(true))
  service.sent.length = 0
  return page
}

test('settings are read by their place, the fourth only from a list of four', async () => {
  const all = await openSettings()
  expect([all.newUsers, all.personalised, all.refusesFreeCalls].map(({ isOn }) => isOn)).toEqual([false, true, true])
  service.answers['user/UserSetup/setupV2'] = { data: [...settings, settings[3]] }
  expect((await openSettings()).refusesFreeCalls.isOn).toBe(false)
})

test('the push page writes the fourth setting under its own type', async () => {
  await (await openSettings()).refusesFreeCalls.change(false)
  await (await openSettings({ takesLastType: true })).refusesFreeCalls.change(false)
  expect(service.asked(SET)).toEqual([{ type: 8, state: 0 }])
})

test('a switch moves at once, ends where quick taps left it, and goes back when it could not be saved', async () => {
  const { newUsers } = await openSettings()
  newUsers.flip()
  newUsers.flip()
  expect(newUsers.isOn).toBe(false)
  newUsers.flip()
  await vi.waitFor(() => expect(service.asked(SET)).toEqual([{ type: 1, state: 1 }]))
  expect(newUsers.isOn).toBe(true)

  service.answers[SET] = { code: 2, msg: '稍后再试' }
  await settled()
  newUsers.flip()
  expect(newUsers.isOn).toBe(false)
  await vi.waitFor(() => expect(newUsers.isOn).toBe(true))
  expect(told()).toBe('稍后再试')
})

test('a switch ends as the service has it when nothing was heard of the change', async () => {
  const { visits } = await openSettings()
  service.answers[SET] = () => {
    service.answers['user/UserSetup/setupV2'] = { data: settings.map((setting) => ({ ...setting, state: 0 })) }
    return new Response('', { status: 502 })
  }
  visits.flip()
  await settled()
  expect([visits.isOn, told()]).toEqual([false, undefined])
})

test('what was not read is no "off": there is nothing to switch until it has come', async () => {
  service.answers['user/UserSetup/setupV2'] = { code: 0 }
  const { state, visits } = await openPageWith('pages/module_my/qssetup', useSettings)
  await vi.waitFor(() => expect(state.value).toBe('failed'))
  visits.flip()
  expect([visits.isOn, service.asked(SET)]).toEqual([undefined, []])

  service.answers['user/UserSetup/setupV2'] = { data: settings }
  await pages.push('pages/module_my/about')
  await pages.back()
  await vi.waitFor(() => expect(visits.isOn).toBe(true))
})

test('without a session there is nothing to switch, and nothing is asked', async () => {
  $user.setUserInfoStorage(false)
  service.sent.length = 0
  const { state, visits } = await openPageWith('pages/module_my/qssetup', useSettings)
  visits.flip()
  expect([state.value, visits.isOn, service.sent]).toEqual(['signedOut', undefined, []])
})

test('a log-out forgets the person on this phone and ends on the home tab', async () => {
  storage.set('chatInput903', '我想说')
  $user.CurrentToUser = { userid: 15, username: '', userpic: '' }
  $store.client_id = 'c1'
  tabBar.items[TabIndex.Messages].badge = '5'
  const [logOut, isBusy] = await openPageWith('pages/module_my/qssetup', () => useLogOut(() => true))
  const goHome = vi.spyOn(pages, 'switchTab').mockResolvedValue(true)
  vi.useFakeTimers()
  logOut()
  await vi.advanceTimersByTimeAsync(999)
  expect([$user.token, storage.get('token'), storage.get('chatInput903')]).toEqual(['', '', undefined])
  expect([$user.CurrentToUser.userid, $store.client_id, tabBar.items[TabIndex.Messages].badge]).toEqual([0, 0, ''])
  expect([storage.get('tologout_adnews'), told(), isBusy.value]).toEqual([1, '退出成功', true])
  expect(goHome).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(goHome).toHaveBeenCalledWith('pages/home/home')
})

test.each([0, 2])('a log-out that the service refuses with %i keeps the session', async (code) => {
  service.answers[LOGOUT] = { code, msg: '现在不行' }
  const [logOut] = await openPageWith('pages/module_my/qssetup', () => useLogOut(() => true))
  await logOut()
  expect([$user.token, told(), storage.get('tologout_adnews')]).toEqual(['token', '现在不行', undefined])
})

test('a session that the service does not know any more is left all the same', async () => {
  service.answers[LOGOUT] = { code: 401 }
  const [logOut] = await openPageWith('pages/module_my/qssetup', () => useLogOut(() => true))
  logOut()
  await settled()
  expect([$user.token, told()]).toEqual(['', '退出成功'])
})

test('a late log-out leaves whoever has signed in since alone', async () => {
  service.answers[LOGOUT] = () => {
    signIn(ann, 'next')
    return {}
  }
  const [logOut] = await openPageWith('pages/module_my/qssetup', () => useLogOut(() => true))
  await logOut()
  expect([$user.token, told()]).toEqual(['next', undefined])
})

test('clearing waits for the service, once, and leaves stored data alone', async () => {
  let answer = () => {}
  service.answers['system/System/clearCache'] = () => new Promise((done) => (answer = () => done({ code: 1 })))
  const { clearCache } = await openPageWith('pages/module_my/qssetup', useCache)
  const clearing = clearCache()
  await clearCache()
  expect(told()).toBe('正在清理')
  answer()
  await clearing
  expect([told(), storage.get('token')]).toEqual(['缓存清理完成', 'token'])
})

test.each([
  [0, '0B'],
  [1023, '1023B'],
  [1024, '1.00KB'],
  [1536, '1.50KB'],
  [1048576, '1.00MB'],
  [1073741824, '1.00GB'],
  [2 ** 41, '2048.00GB'],
])('%i bytes read %s', (bytes, text) => expect(describeSize(bytes)).toBe(text))
