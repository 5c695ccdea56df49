import { beforeEach, vi } from 'vitest'
import { cancelRequest } from '@/common/api/abortable'
import { globalData } from '@/common/globalData'
import { isNeverStored, isWindowKey } from '@/common/storageKeys'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { leaveAccount } from '@/common/user/leave'
import { app } from '@/platform/app'
import { network } from '@/platform/device/network'
import { dismissDialog, notice } from '@/platform/messages'
import { tabBar, tabs } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { appConfig } from '@/settings'
import { FakeAudio } from './fakeAudio'
import { fakeService, fallSilent } from './fakeService'
import { FakeSocket } from './fakeSocket'
import { closePages, startBlankPages } from './pages'

// Runs around every test: it begins signed out on an empty phone, above the home tab, with a service that agrees to
// everything. Whatever it changes, opens or leaves under way ends with it.

storage.keepInWindow(isWindowKey)
storage.keepUnsaved(isNeverStored)
await startBlankPages()

beforeEach(() => {
  const putBack = [$user, $store, globalData, app, appConfig, network, tabBar].map(remember)
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.stubGlobal('Audio', FakeAudio)
  vi.stubGlobal('requestIdleCallback', (run: () => void) => setTimeout(run))
  vi.stubGlobal('cancelIdleCallback', clearTimeout)
  FakeSocket.all = []
  fakeService()
  // Else front-end logs stand among the requests.
  $user.debug = false

  return async () => {
    vi.restoreAllMocks()
    fallSilent()
    cancelRequest('')
    leaveAccount()
    $store.Close()
    while (dismissDialog());
    // Time-outs and retries find out that there is nothing left to do.
    if (vi.isFakeTimers()) await vi.advanceTimersByTimeAsync(15_000)
    vi.useRealTimers()

    for (const put of putBack) put()
    tabs.intercept(null)
    await closePages()
    notice.value = undefined
    for (const key of storage.keys()) storage.remove(key)
  }
})

/** Returns what gives switches, numbers and texts their old values. Records are emptied when the person leaves. */
function remember(state: object) {
  const values = Object.entries(Object.getOwnPropertyDescriptors(state)).flatMap(([name, { value }]) =>
    ['string', 'number', 'boolean'].includes(typeof value) ? [[name, value]] : [],
  )
  const names = new Set(Object.keys(state))
  return () => {
    for (const name of Object.keys(state)) if (!names.has(name)) Reflect.deleteProperty(state, name)
    Object.assign(state, Object.fromEntries(values))
  }
}
