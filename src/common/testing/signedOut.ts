import { afterEach, vi } from 'vitest'
import type { PagePath } from '@/common/routes'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { dismissDialog, notice } from '@/platform/messages'
import { pages, type Query } from '@/platform/pages/stack'
import { fakeService } from './fakeService'
import { FakeSocket } from './fakeSocket'
import { openPageWith } from './pages'

/** Somebody who is not signed in opens a page. From then on time stands still until it is moved. */
export async function openSignedOut<Made>(
  path: PagePath,
  use: () => Made,
  answers: Parameters<typeof fakeService>[0] = {},
  query?: Query,
) {
  vi.stubGlobal('WebSocket', FakeSocket)
  $user.debug = false
  const service = fakeService(answers, { session: $user, store: $store, pages })
  const page = await openPageWith(path, use, { query })
  vi.useFakeTimers()
  return { page, ...service }
}

/** Navigations need a little longer than what was awaited before them. */
export const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms + 600)
export const paths = () => pages.stack.map(({ path }) => path)
export const told = () => notice.value?.title

afterEach(() => {
  $user.setUserInfoStorage(false)
  $store.Close()
  dismissDialog()
  if (vi.isFakeTimers()) vi.runOnlyPendingTimers()
  vi.useRealTimers()
  localStorage.clear()
})
