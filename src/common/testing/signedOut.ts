import { vi } from 'vitest'
import type { PagePath } from '@/common/routes'
import { notice } from '@/platform/messages'
import type { Query } from '@/platform/pages/stack'
import { fakeService } from './fakeService'
import { openPageWith } from './pages'

export { paths } from './pages'

/** Somebody who is not signed in opens a page. From then on time stands still until it is moved. */
export async function openSignedOut<Made>(
  path: PagePath,
  use: () => Made,
  answers: Parameters<typeof fakeService>[0] = {},
  query?: Query,
) {
  const service = fakeService(answers)
  const page = await openPageWith(path, use, { query })
  vi.useFakeTimers()
  return { page, ...service }
}

/** Navigations need a little longer than what was awaited before them. */
export const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms + 600)
export const told = () => notice.value?.title
