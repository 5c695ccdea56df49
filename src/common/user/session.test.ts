import { beforeEach, expect, test, vi } from 'vitest'
import { TabIndex } from '@/common/routes'
import { $store } from '@/common/store'
import { ann, fakeService, lea } from '@/common/testing'
import { app } from '@/platform/app'
import { events } from '@/platform/events'
import { pages, tapTab } from '@/platform/pages/stack'
import { tabBar, tabs } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { push } from '@/platform/vendors/push'
import { appConfig } from '@/settings'
import { $user } from '.'

const ONLINE = 'system/Websocket/isOnline'

let service: ReturnType<typeof fakeService>

beforeEach(() => {
  vi.useFakeTimers()
  service = fakeService()
})

/** Keys of all kinds, some of which no version of the app has heard of. */
function leaveTraces() {
  const ofPerson = [
    'pay_openid',
    'userinfo_temporary',
    'order_sn',
    'hcappurl',
    'appay_c_info',
    'sharecode',
    'unheard_of',
  ]
  const ofPhone = ['hasConsent', 'Xuid', 'CAMERA', 'requestQueue_home', 'widgetInfoversion']
  const drafts = ['chatInput903', 'chatInput_sentAfter903', 'formDraft_report']
  for (const key of [...ofPerson, ...ofPhone, ...drafts]) storage.set(key as 'token', 'private')
  return { ofPhone, drafts }
}
const traces = () =>
  storage
    .keys()
    .filter((key) => storage.get(key) !== '' && !['token', 'userinfo', 'set_uid', 'firstlogin'].includes(key))

test('whoever signs out leaves nothing for the next person on this phone', () => {
  $user.setUserInfoStorage(lea, 'token')
  expect(tabBar.items[TabIndex.Consult].text).toBe('帮助')
  const { ofPhone } = leaveTraces()
  tabs.setBadge(TabIndex.Messages, '3')
  $store.wallet = { money: 100 }

  $user.setUserInfoStorage(false)

  expect(traces().sort()).toEqual(ofPhone.sort())
  expect([storage.get('token'), storage.get('firstlogin')]).toEqual(['', 1])
  expect([$user.token, $user.userinfo, $store.wallet]).toEqual(['', {}, {}])
  expect(tabBar.items[TabIndex.Consult].text).toBe('咨询/倾诉')
  expect(tabBar.items[TabIndex.Messages].badge).toBe('')
})

test('whoever signs in while another person still is finds nothing of theirs; the same person loses nothing', () => {
  $user.setUserInfoStorage(ann, 'token')
  storage.set('chatInput903', '只有我知道')
  $user.setUserInfoStorage({ ...ann, phone: '138' }, 'renewed')
  expect(storage.get('chatInput903')).toBe('只有我知道')
  $user.setUserInfoStorage(lea, 'next')
  expect(storage.get('chatInput903')).toBeUndefined()
})

test.each([
  ['the same person finds their drafts again', ann, true],
  ['another one finds none', lea, false],
])('after a session that expired %s', (_, next, isOwner) => {
  $user.setUserInfoStorage(ann, 'token')
  const { ofPhone, drafts } = leaveTraces()
  $user.setUserInfoStorage(false, 'expired')
  expect(traces().sort()).toEqual([...ofPhone, 'draftsSetAside'].sort())

  // The app may have been closed before they come back.
  $user.__init()
  $user.setUserInfoStorage(next, 'next')
  expect(traces().sort()).toEqual([...ofPhone, ...(isOwner ? drafts : [])].sort())
})

test('a diploma does not wait in the phone after a session that expired; the words beside it do', () => {
  $user.setUserInfoStorage(ann, 'token')
  storage.set('formDraft_application_profile', { introduction: '我在听', education_img: ['/diploma.jpg'] })
  $user.setUserInfoStorage(false, 'expired')
  $user.setUserInfoStorage(ann, 'next')
  expect(storage.get('formDraft_application_profile')).toEqual({ introduction: '我在听' })
})

test('two windows that hear of the same end lose no draft', () => {
  $user.setUserInfoStorage(ann, 'token')
  storage.set('chatInput903', '其实我一直没睡')
  $user.setUserInfoStorage(false, 'expired')
  Object.assign($user, { token: 'token', userinfo: ann })
  $user.setUserInfoStorage(false, 'expired')
  $user.setUserInfoStorage(ann, 'next')
  expect(storage.get('chatInput903')).toBe('其实我一直没睡')
})

test('drafts that wait for somebody go when the account turns out to be signed in elsewhere', () => {
  $user.setUserInfoStorage(ann, 'token')
  storage.set('chatInput903', '只有我知道')
  $user.setUserInfoStorage(false, 'expired')
  $user.setUserInfoStorage(false)
  $user.setUserInfoStorage(ann, 'next')
  expect(storage.get('chatInput903')).toBeUndefined()
})

test('a refusal of somebody who is not signed in leaves the log-in that they have begun', () => {
  storage.set('sharecode', 'friend7')
  $user.setUserInfoStorage(false, 'expired')
  $user.__init()
  expect(storage.get('sharecode')).toBe('friend7')
})

test('somebody without an account is led from the messages tab to the log-in page, once', async () => {
  $user.createView()
  tapTab(TabIndex.Messages)
  tapTab(TabIndex.Messages)
  await vi.advanceTimersByTimeAsync(100)
  expect(pages.stack.map(({ path }) => path)).toEqual(['pages/home/home', 'pages/login/login'])

  appConfig.loginModal = true
  $user.setUserInfoStorage(ann, 'token')
  expect(appConfig.loginModal).toBe(false)
  await pages.back()
  tapTab(TabIndex.Messages)
  await vi.advanceTimersByTimeAsync(100)
  expect(pages.top?.path).toBe('pages/recommended/recommended')
})

test('a listener who has read the notice keeps that mark', () => {
  storage.set('firstlogin', 2)
  $user.setUserInfoStorage(lea, 'token')
  expect(storage.get('firstlogin')).toBe(2)
})

test('a start restores the session before any reply', () => {
  const alias = vi.spyOn(push, 'setAlias')
  storage.set('token', 'token')
  storage.set('userinfo', { ...lea, uid: 57 })
  $user.__init()
  expect([$user.token, $user.userinfo.id, tabBar.items[TabIndex.Consult].text]).toEqual(['token', 27, '帮助'])
  expect(alias).toHaveBeenCalledExactlyOnceWith('prod_57')
})

test('nothing is asked for a person whom the first answer has signed out', async () => {
  storage.set('token', 'token')
  storage.set('userinfo', ann)
  service.answers['system/System/getSystemV2'] = { code: 409, msg: '' }
  $user.__init()
  await vi.advanceTimersByTimeAsync(1000)
  expect([$user.token, service.asked('user/User/getV3UserInfo')]).toEqual(['', []])
})

test('news of the record count only for the person that they were read for', () => {
  $user.setUserInfoStorage(ann, 'token')
  $user.updateUserInfo({ phone: '138' }, 'token')
  $user.updateUserInfo({ phone: '139' }, 'earlier')
  expect(storage.get('userinfo')).toMatchObject({ id: 15, phone: '138' })
  $user.setUserInfoStorage(false)
  $user.updateUserInfo({ phone: '139' }, 'token')
  expect(storage.get('userinfo')).toBe('')
})

test('answers that were asked for the last person do not reach the next one', async () => {
  const late = (data: object) => () => new Promise<{ data: object }>((done) => setTimeout(done, 1000, { data }))
  service.answers['user/Bill/purse'] = late({ money: 100 })
  service.answers['user/ImRead/getCount'] = late({ message_sun: 9 })
  service.answers['user/User/getV3UserInfo'] = late({ user: lea })
  $user.setUserInfoStorage(lea, 'token')
  $store.getWallet()
  $user.getNoMessageCount()
  await vi.advanceTimersByTimeAsync(500)

  service.answers['user/User/getV3UserInfo'] = { data: { user: ann } }
  $user.setUserInfoStorage(false)
  $user.setUserInfoStorage(ann, 'next')
  await vi.advanceTimersByTimeAsync(1000)
  expect([$store.wallet, tabBar.items[TabIndex.Messages].badge, storage.get('user_identity_id')]).toEqual([{}, '', 0])
})

test.each([
  { counts: { message_sun: 2, z_message_count: 2, z_chat_count: 0 }, kind: 'noticechat', badge: '2', icon: 2 },
  { counts: { message_sun: 3, z_message_count: 0, z_chat_count: 3 }, kind: 'chat', badge: '3', icon: 3 },
  { counts: { message_sun: 5, z_message_count: 2, z_chat_count: 3 }, kind: 'noticechat', badge: '5', icon: 5 },
  { counts: { message_sun: 0 }, kind: '', badge: '', icon: 0 },
])('unread $counts: "$badge" on the tab, $icon on the icon', async ({ counts, kind, badge, icon }) => {
  const setBadge = vi.spyOn(app, 'setBadge')
  $user.setUserInfoStorage(ann, 'token')
  service.answers['user/ImRead/getCount'] = { data: counts }
  expect(await $user.getNoMessageCount()).toBe(kind)
  expect(tabBar.items[TabIndex.Messages].badge).toBe(badge)
  expect(setBadge).toHaveBeenLastCalledWith(icon)
})

test('the switches of the service reach the session and the store', async () => {
  const match = {
    messagePage: 1,
    confessionPage: 0,
    treeHoleList: 1,
    treeHoleDetail: 0,
    psychTestList: 1,
    psychTestDetail: 0,
  }
  service.answers['system/System/getSystemV2'] = { data: { match_switch: 1, hide_payment_ios: 1, debug: 1, match } }
  await $user.getsystem('3.1.0')
  expect(service.sent[0].fields).toEqual({ client_type: 3, environment: 'master', versions: '3.1.0' })
  for (const place of [$user, $store])
    expect(place).toMatchObject({
      match_switch: true,
      hide_payment_ios: true,
      messagePage: true,
      treeHoleDetail: false,
    })
  expect([$user.customer_service_uid, $user.debug]).toEqual([22, true])

  service.answers['system/System/getSystemV2'] = { data: { customer_service_uid: 30, default_call: 'qiniu_call' } }
  await $user.getsystem()
  service.answers['system/System/getSystemV2'] = { code: 0 }
  await $user.getsystem()
  expect($store).toMatchObject({ match_switch: false, messagePage: true })
  expect([$user.customer_service_uid, $user.debug, $user.default_call]).toEqual([30, false, 'qiniu_call'])
})

test.each([
  { platform: 'android', channel: 'weizi', code: 21, reports: 1 },
  { platform: 'android', channel: 'unknown', code: 0, reports: 0 },
  { platform: 'android', channel: '', code: 0, reports: 0 },
  { platform: 'ios', channel: '', code: 4, reports: 1 },
] as const)('an install from "$channel" on $platform', async ({ platform, channel, code, reports }) => {
  Object.assign(app, { platform, channel })
  service.answers['promotion/User/activate'] = { code: 0 }
  for (let start = 0; start < 3; start++) {
    $user.determineGetsystem()
    await vi.advanceTimersByTimeAsync(0)
    service.answers['promotion/User/activate'] = { code: 1 }
  }
  expect($user.source_channel).toBe(code)
  // Once more after the failure, and never after a success.
  expect(service.asked('promotion/User/activate')).toHaveLength(reports * 2)
})

test('one store is pointed once to the mode for teenagers', () => {
  const emit = vi.spyOn(events, 'emit')
  Object.assign(app, { platform: 'android', channel: 'oppo' })
  for (const version of ['3.1.0', '3.1.0', '3.2.0']) {
    vi.spyOn(app, 'version', 'get').mockReturnValue(version)
    $user.determineGetsystem()
  }
  expect(emit.mock.calls).toEqual([['oppoAppAdolescent', {}]])
  expect(storage.get('oppoAppVersion')).toBe('3.2.0')
})

test('three tabs in a row give one online check, 6 seconds after the last; a phone that is not seen connects again', async () => {
  $user.setUserInfoStorage(ann, 'token')
  $store.Open()
  $store.client_id = 'c1'
  const first = $store.SocketTask
  for (let tab = 0; tab < 3; tab++) {
    $user.getWebsocketisOnline()
    await vi.advanceTimersByTimeAsync(2000)
  }
  await vi.advanceTimersByTimeAsync(3900)
  expect(service.asked(ONLINE)).toHaveLength(0)
  await vi.advanceTimersByTimeAsync(100)
  expect(service.asked(ONLINE)).toEqual([{ client_id: 'c1' }])
  expect($store.SocketTask).toBe(first)

  service.answers[ONLINE] = { data: { isOnline: 0 } }
  $user.getWebsocketisOnline(1)
  await vi.advanceTimersByTimeAsync(0)
  expect($store.SocketTask).not.toBe(first)

  $user.getWebsocketisOnline()
  $user.setUserInfoStorage(false)
  await vi.advanceTimersByTimeAsync(6000)
  expect(service.asked(ONLINE)).toHaveLength(2)
})

test('a check that nobody answers is made again, less and less often, until the service has been heard', async () => {
  $user.setUserInfoStorage(ann, 'token')
  $store.Open()
  $store.client_id = 'c1'
  const first = $store.SocketTask
  service.answers[ONLINE] = new Response('', { status: 502 })
  $user.getWebsocketisOnline(1)
  const checks = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return service.asked(ONLINE).length
  }
  expect([await checks(5900), await checks(100), await checks(11_900)]).toEqual([1, 2, 2])
  expect($store.SocketTask).toBe(first)

  service.answers[ONLINE] = { data: { isOnline: 0 } }
  expect([await checks(100), await checks(60_000)]).toEqual([3, 3])
  expect($store.SocketTask).not.toBe(first)
})

test('how long a page was seen is told for everybody, the way through the app only for people signed in', async () => {
  await $user.createPageVisitorTime('module_home/news', Date.now() - 2600)
  await $user.createUserPath('pages/home/home')
  expect(service.sent.map(({ fields }) => fields)).toEqual([
    expect.objectContaining({ page: 'module_home/news', duration_stay: '3', client_type: 3, environment: 'master' }),
  ])
})
