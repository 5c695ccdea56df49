import { vi } from 'vitest'
import type { PagePath } from '@/common/routes'
import type { Query } from '@/platform/pages/stack'
import { fakeService } from './fakeService'
import { openPageWith } from './pages'

/** A page and the service behind it. From then on time stands still; `settled(ms)` moves it. */
export async function openStill<Made>(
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
