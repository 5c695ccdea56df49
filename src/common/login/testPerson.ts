import { afterEach, vi } from 'vitest'
import { fakeService } from '@/common/api/fakeService'
import { $store } from '@/common/store'
import { FakeSocket } from '@/common/store/fakeSocket'
import { openPageWith } from '@/common/use/testPage'
import { $user } from '@/common/user'
import { dismissDialog, notice } from '@/platform/messages'
import { pages, type Query } from '@/platform/pages/stack'
import type { PagePath } from '@/platform/register'

export const ann = { id: 15, uid: 15, nickname: '小安', headimg: '', identity_id: 0, is_phone: 1 }

/** For unit tests: somebody who is not signed in opens a page. From then on time stands still until it is moved. */
export async function openSignedOut<Made>(
  path: PagePath,
  use: () => Made,
  answers: Parameters<typeof fakeService>[0] = {},
  query?: Query,
) {
  vi.stubGlobal('WebSocket', FakeSocket)
  $user.debug = false
  const service = fakeService(answers, { session: $user, store: $store, pages })
  const page = await openPageWith(path, use, undefined, query)
  vi.useFakeTimers()
  const asked = (path: string) => service.sent.filter((request) => request.path === path).map(({ fields }) => fields)
  return { page, asked, ...service }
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
