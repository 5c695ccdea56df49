import { expect, test, vi } from 'vitest'
import { $store } from '@/common/store'
import { ann, ben, fakeService } from '@/common/testing'
import { $user } from '@/common/user'
import { dialog } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { api } from '.'
import { askWith } from './endpoint'

/** The app with its real session; pages only note what is opened. */
function startApp() {
  vi.useFakeTimers()
  const opened: string[] = []
  const open = (page: string) => void opened.push(page)
  const pages = { top: { path: 'pages/module_my/wallet', isPulledDown: { value: false } }, push: open, switchTab: open }
  return { opened, ...fakeService({}, { pages }) }
}

const after = <Reply>(ms: number, reply: Reply) => new Promise<Reply>((resolve) => setTimeout(resolve, ms, reply))

test('five lists of an ended session bring one log-in page, and nothing of the person stays', async () => {
  const { answers, opened } = startApp()
  $user.setUserInfoStorage(ann, 'first')
  for (const path of ['user/Bill/purse', 'user/ImRead/getCount', 'user/User/getV3UserInfo'])
    answers[path] = () => after(path.length * 10, { code: 401 })
  await Promise.all([
    vi.advanceTimersByTimeAsync(3000),
    $store.getWallet(),
    $user.getNoMessageCount(),
    $user.getUserInfo(15),
    api.POSTWALLET(),
    api.POSTCOUNT(),
  ])
  expect(opened).toEqual(['pages/login/login'])
  expect([$user.token, $user.userinfo, storage.get('token'), storage.get('userinfo')]).toEqual(['', {}, '', ''])
})

test.each([401, 409])('the next person keeps their session when the last one hears a late %d', async (code) => {
  const { answers, opened } = startApp()
  $user.setUserInfoStorage(ann, 'first')
  answers['user/Bill/purse'] = () => after(500, { code, msg: '请重新登录' })
  const late = api.POSTWALLET()
  $user.setUserInfoStorage(false)
  $user.setUserInfoStorage(ben, 'second')
  await vi.advanceTimersByTimeAsync(3000)
  expect(await late).toBe(false)
  expect([$user.token, $user.userinfo.id, storage.get('token')]).toEqual(['second', 1001, 'second'])
  expect(dialog.value).toBeUndefined()
  expect(opened).toEqual([])
})

test('a refusal of another token does not end the session', async () => {
  const { answers, opened } = startApp()
  $user.setUserInfoStorage(ann, 'own')
  answers['user/User/update'] = { code: 401 }
  expect(await askWith({ token: 'parked' }, api.POSTUSERBINDUPDATE, { sms_code: '1' })).toBe(false)
  await vi.advanceTimersByTimeAsync(1000)
  expect([$user.token, opened]).toEqual(['own', []])
})

test('what was asked for the last person does not reach the next one', async () => {
  const { answers } = startApp()
  $user.setUserInfoStorage(ann, 'first')
  answers['user/User/getV3UserInfo'] = () => after(500, { data: { user: { ...ann, identity_id: 1 } } })
  answers['user/Bill/purse'] = () => after(500, { data: { money: 100 } })
  answers['user/ImRead/getCount'] = () => after(500, { data: { message_sun: 7, z_chat_count: 7 } })
  const late = [$user.getUserInfo(15), $store.getWallet(), $user.getNoMessageCount()]
  $user.setUserInfoStorage(false)
  answers['user/User/getV3UserInfo'] = { data: { user: ben } }
  $user.setUserInfoStorage(ben, 'second')
  await vi.advanceTimersByTimeAsync(500)
  await Promise.all(late)
  expect([storage.get('user_identity_id'), $store.wallet, $store.chat_count]).toEqual([0, {}, 0])
})

test('a session that the service has ended is noticed at the launch', async () => {
  const { answers, opened } = startApp()
  storage.set('token', 'first')
  storage.set('userinfo', ann)
  answers['system/System/getSystemV2'] = { code: 401 }
  $user.__init()
  await vi.advanceTimersByTimeAsync(1000)
  expect([$user.token, storage.get('token')]).toEqual(['', ''])
  expect(opened).toEqual(['pages/login/login'])
})
