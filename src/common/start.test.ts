import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import type { PagePath } from './routes'
import { ann, FakeSocket, fakeService, newest } from './testing'

let service: ReturnType<typeof fakeService>

/** Every start is a run of its own, with what the last one has left on the phone. */
async function start({ on = 'pages/home/home' as PagePath, version = '3.1.0' } = {}) {
  vi.resetModules()
  const [
    { app, setForeground },
    { events },
    { notice },
    { setNetwork },
    { pages },
    { startBlankPages },
    { launch },
    { $store },
    { $user },
  ] = await Promise.all([
    import('@/platform/app'),
    import('@/platform/events'),
    import('@/platform/messages'),
    import('@/platform/device/network'),
    import('@/platform/pages/stack'),
    import('./testing/pages'),
    import('./start'),
    import('./store'),
    import('./user'),
  ])
  await startBlankPages()
  await pages.relaunch(on)
  vi.spyOn(app, 'version', 'get').mockReturnValue(version)
  const restart = vi.spyOn(app, 'restart').mockImplementation(() => {})
  const emit = vi.spyOn(events, 'emit')
  launch()
  await vi.advanceTimersByTimeAsync(0)
  return { $store, $user, notice, restart, emit, setForeground, setNetwork }
}

beforeEach(() => {
  vi.useFakeTimers()
  service = fakeService()
})

test.each([
  { version: undefined, address: undefined, running: '3.1.0', restarts: false, keeps: '3.1.0' },
  { version: '3.1.0', address: 'here', running: '3.1.0', restarts: false, keeps: '3.1.0' },
  { version: '3.1.0', address: 'elsewhere', running: '3.1.0', restarts: false, keeps: '3.1.0' },
  { version: '3.1.0', address: 'here', running: '3.1.1', restarts: true, keeps: '3.1.1' },
  { version: '3.1.1', address: 'here', running: '3.1.0', restarts: true, keeps: '3.1.0' },
  { version: '3.10', address: 'here', running: '31.0', restarts: false, keeps: '3.10' },
  { version: undefined, address: 'elsewhere', running: '3.1.0', restarts: true, keeps: '3.1.0' },
])('version $version at $address, now $running: restarts $restarts', async (last) => {
  const here = appConfig.apiUrl
  if (last.version) storage.set('widgetInfoversion', last.version)
  if (last.address) storage.set('widgetInUrl', last.address === 'here' ? here : 'https://elsewhere')
  const { restart } = await start({ version: last.running })
  expect(restart).toHaveBeenCalledTimes(last.restarts ? 1 : 0)
  expect(storage.get('widgetInfoversion')).toBe(last.keeps)

  const again = await start({ version: last.running })
  expect(again.restart).not.toHaveBeenCalled()
})

test.each(['{"cut of', '7', '"text"', '[]', 'null'])(
  'the app starts with %s in every place of its store',
  async (text) => {
    vi.spyOn(console, 'warn').mockReturnValue()
    await start()
    signedIn()
    for (const key of storage.keys()) localStorage.setItem(`velqa:${key}`, text)
    const { $user } = await start()
    expect($user.token).toBe('')
  },
)

test('a new run shows its pop-ups again and stays the same install', async () => {
  await start()
  const install = storage.get('Xuid')
  expect(install).toBeGreaterThanOrEqual(1)
  expect(install).toBeLessThanOrEqual(100)
  storage.set('popup_shown_page', 1)
  storage.set('match_order_id', 7)
  storage.set('isChannelName', 'room')
  vi.advanceTimersByTime(60_000)
  await start()
  expect(storage.get('Xuid')).toBe(install)
  expect([storage.get('popup_shown_page'), storage.get('match_order_id')]).toEqual([undefined, undefined])
  expect([storage.get('isChannelName'), storage.get('experience_time')]).toEqual(['', Date.now()])
})

test('the connection of an earlier run is not taken for one, and none is made for nobody', async () => {
  await start()
  expect(FakeSocket.all).toHaveLength(0)

  signedIn()
  storage.set('client_id', 'of yesterday')
  await start()
  expect(FakeSocket.all).toHaveLength(1)
})

test.each([
  { on: 'pages/module_utterance/chat', event: 'module_utterance_chat_refresh' },
  { on: 'pages/recommended/recommended', event: 'module_utterance_chat_recommended' },
] as const)('back from the background on $on', async ({ on, event }) => {
  const { emit, setForeground } = await start({ on })
  expect(emit).not.toHaveBeenCalledWith(event, {})
  setForeground(false)
  setForeground(true)
  expect(emit).toHaveBeenCalledWith(event, {})
  expect(service.asked('system/System/init').map(({ app_status }) => app_status)).toEqual([2, 1, 2])
})

test('a lost network is told on the call page, and when it is back one connection takes the place of the old', async () => {
  signedIn()
  const { $store, notice, setNetwork } = await start({ on: 'pages/module_utterance/roomQn' })
  const old = newest().accept()
  setNetwork('none')
  expect([$store.IsOpen, $store.SocketTask]).toEqual([false, false])
  expect(notice.value?.title).toBe('当前无法连接网络，可检查网络设置是否正常')

  setNetwork('wifi')
  vi.advanceTimersByTime(2000)
  newest().accept('c2')
  old.break()
  vi.advanceTimersByTime(10_000)
  expect(FakeSocket.all).toHaveLength(2)
  expect(old.readyState).not.toBe(FakeSocket.OPEN)
  expect([$store.IsOpen, $store.client_id]).toEqual([true, 'c2'])
})

test('signing out closes the connection for good', async () => {
  signedIn()
  const { $user } = await start()
  const socket = newest().accept()
  $user.setUserInfoStorage(false)
  expect(socket.readyState).not.toBe(FakeSocket.OPEN)
  socket.break()
  vi.advanceTimersByTime(10_000)
  expect(FakeSocket.all).toHaveLength(1)
})

function signedIn() {
  storage.set('token', 'token')
  storage.set('userinfo', ann)
}
