import { type BrowserContext, test as base, expect, type Page } from '@playwright/test'
import { startService } from '../service/start'
import type { StorageKeys } from '../src/common/storageKeys'
import type { $store } from '../src/common/store'
import type { TOOLS } from '../src/common/tools'
import type { $user } from '../src/common/user'
import type { events } from '../src/platform/events'
import type { pages } from '../src/platform/pages/stack'
import type { Phone } from '../src/platform/standin/phone'
import type { callEngines } from '../src/platform/vendors/callEngines'
import type { Arrival } from '../src/platform/vendors/push/double'
import { controlsOf } from './controls'

export { expect }

declare global {
  /** What every window of the local build holds once the app has started: the app's shared objects, and its phone. */
  const velqa: {
    pages: typeof pages
    events: typeof events
    storage: Partial<StorageKeys>
    user: typeof $user
    store: typeof $store
    tools: typeof TOOLS
    app(state: 'background' | 'foreground'): void
    push(arrival: Arrival): void
    callEngines: typeof callEngines
    device(offers: Partial<Phone>): Phone
  }
}

interface Window {
  /** Signed in as this person of the cast; signed out when absent. */
  user?: number
  as?: 'android' | 'ios' | 'web'
  version?: string
  channel?: string
  /** The page that it opens with, with its query: `pages/module_my/order?id=1`. */
  path?: string
}

export interface Service extends ReturnType<typeof controlsOf> {
  url: string
  /** The web sockets that are open, each with the person it is bound to. */
  connections(): Promise<{ id: number; client_id: string }[]>
  /** The fields of every request whose path holds this text. */
  // biome-ignore lint/suspicious/noExplicitAny: a test knows what the app sends
  asked(path: string): Promise<any[]>
  /** The numbers of what has been ordered in this test. */
  ordered(): Promise<string[]>
}

interface Fixtures {
  /** A fresh world for every test. */
  service: Service
  /** Opens the app in a window of its own, as on another phone, and waits for its first page. */
  open(window?: Window): Promise<Page>
}

/** Waits for the first page. Before it stands there the app may start once more, as after an update. */
export const hasStarted = (page: Page) =>
  page.waitForFunction(() => 'velqa' in window && velqa.pages.top && !document.querySelector('.launch'))

export const test = base.extend<Fixtures, { running: Service }>({
  running: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names from the pattern
    async ({}, use) => {
      const { url, close } = await startService({ port: 0, socketPort: 0, dist: 'dist-standin' })
      const { control, look } = controlsOf(url)
      await use({
        url,
        control,
        look,
        connections: async () => (await control('sockets')).open,
        asked: async (path) =>
          (await control('requests', { path })).requests.map(({ body }: { body: string }) => JSON.parse(body || '{}')),
        // The cast has bought before.
        ordered: async () => Object.keys(await look('orders')).filter((id) => id.startsWith('P')),
      })
      await close()
    },
    { scope: 'worker' },
  ],

  service: async ({ running }, use) => {
    await running.control('scene')
    await running.control('reply', { clear: true })
    await running.control('requests', { clear: true })
    await running.control('sockets', { drop: true, refuse: false, closing: 0 })
    await use(running)
  },

  open: async ({ browser, service }, use) => {
    const errors: Error[] = []
    const phones: BrowserContext[] = []
    const { paths: gaps } = await service.control('gaps')
    await use(async ({ path, ...pretended } = {}) => {
      const context = await browser.newContext()
      phones.push(context)
      const page = await context.newPage()
      page.on('pageerror', (error) => errors.push(error))
      const query = new URLSearchParams(Object.entries(pretended).map(([name, value]) => [name, String(value)]))
      await page.goto(`${service.url}/?${query}${path ? `#/${path}` : ''}`)
      await hasStarted(page)
      return page
    })
    await Promise.all(phones.map((context) => context.close()))
    expect(errors, 'errors that the app did not catch').toEqual([])
    expect(await service.control('gaps'), 'requests that the stand-in cannot answer yet').toEqual({ paths: gaps })
  },
})
