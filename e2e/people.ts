import { mkdtempSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Browser, type BrowserContext, test as base } from '@playwright/test'
import { WebSocket } from 'ws'
import { buildForPeople } from '../scripts/buildForPeople'
import { startService } from '../service/start'
import { controlsOf } from './controls'

export { expect } from '@playwright/test'

interface People extends ReturnType<typeof controlsOf> {
  /** Puts a new release in the place of the one that is served: the same app in files of other names. */
  release(): void
  url: string
  socketPort: number
}

/**
 * For what the local build cannot show, since each of its windows has a store of its own: the build for people, in one
 * browser whose windows share what it stores. `velqa` is not there; all else is as in `fixture.ts`.
 */
export const test = base.extend<{ browserOfOne: BrowserContext }, { people: People }>({
  people: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names from the pattern
    async ({}, use) => {
      const dist = mkdtempSync(join(tmpdir(), 'velqa-'))
      await buildForPeople(dist)
      const { url, socketPort, close } = await startService({ port: 0, socketPort: 0, dist })
      await use({ release: () => renameFiles(dist), url, socketPort, ...controlsOf(url) })
      close()
      rmSync(dist, { recursive: true })
    },
    { scope: 'worker', timeout: 60_000 },
  ],

  browserOfOne: async ({ browser, people }, use) => {
    await people.control('scene')
    await people.control('reply', { clear: true })
    const context = await openBrowser(browser, people)
    await use(context)
    await context.close()
  },
})

/** For whoever else takes part, with a store of their own. */
export async function openBrowser(browser: Browser, { url, socketPort }: People) {
  const context = await browser.newContext({ baseURL: url })
  // The service's port for sockets is always the same one. A test has to take one that is free.
  await context.routeWebSocket(/8282$/, (page) => {
    const service = new WebSocket(`ws://localhost:${socketPort}`)
    service.on('message', (data) => page.send(String(data)))
    service.on('close', () => page.close())
    // A page may leave before it is there.
    service.on('error', () => {})
    page.onMessage((text) => service.send(text))
    page.onClose(() => service.close())
  })
  return context
}

function renameFiles(dist: string) {
  const assets = join(dist, 'assets')
  const files = readdirSync(assets)
  for (const path of [join(dist, 'index.html'), ...files.map((name) => join(assets, name))]) {
    if (/\.(html|js|css)$/.test(path)) writeFileSync(path, withNewNames(readFileSync(path, 'utf8')))
    if (path.startsWith(assets)) renameSync(path, withNewNames(path))
  }
}

/** `about-CtTd4rtg.js` becomes `about-1CtTd4rtg.js`. */
const withNewNames = (text: string) => text.replace(/-([\w-]{8,}\.(js|css|svg|png|mp3|woff2))\b/g, '-1$1')
