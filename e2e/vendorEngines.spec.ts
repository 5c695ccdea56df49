import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { test as base, expect } from '@playwright/test'
import { build } from 'vite'
import { startService } from '../service/start'
import type { CallEngine, CallEngines, CallListeners } from '../src/platform/vendors/callEngines'

declare global {
  var engines: CallEngines
  var engine: CallEngine
}

/** The vendors' real engines on a page of their own. Nobody here has an account there: no join gets in. */
const test = base.extend<object, { address: string }>({
  address: [
    // biome-ignore lint/correctness/noEmptyPattern: the runner reads the names from the pattern
    async ({}, use) => {
      const outDir = mkdtempSync(join(tmpdir(), 'velqa-engines-'))
      const entry = 'src/platform/vendors/callEngines/web/index.ts'
      await build({
        configFile: false,
        logLevel: 'error',
        resolve: { alias: { '@': resolve('src') } },
        build: { outDir, lib: { entry, formats: ['es'], fileName: 'engines' } },
      })
      writeFileSync(
        join(outDir, 'index.html'),
        `<body><script type="module">
          import { webCallEngines } from './engines.js'
          globalThis.engines = webCallEngines({ tencent: true, qiniu: true, netease: true })
        </script>`,
      )
      const { url, close } = await startService({ port: 0, socketPort: 0, dist: outDir })
      await use(url)
      close()
      rmSync(outDir, { recursive: true })
    },
    { scope: 'worker', timeout: 120_000 },
  ],
})

test.describe.configure({ timeout: 90_000 })

for (const [vendor, settings] of [
  ['tencent', { sdkAppId: 1400000000 }],
  ['qiniu', {}],
  ['netease', { engine: { appKey: '0'.repeat(32) } }],
] as const)
  test(`${vendor}: one sees oneself and mutes oneself; who does not get in is told`, async ({ page, address }) => {
    await page.route(
      (url) => !url.href.startsWith(address),
      (route) => route.abort(),
    )
    await page.goto(address)
    await page.waitForFunction(() => 'engines' in globalThis)
    expect(await page.evaluate((vendor) => engines.isAvailable(vendor), vendor)).toBe(true)
    await page.evaluate(
      async ([vendor, settings]) => {
        const listeners = new Proxy({} as CallListeners, { get: (_, name) => name !== 'then' && (() => {}) })
        const engine = await engines.create(vendor, settings, listeners)
        if (engine) globalThis.engine = engine
      },
      [vendor, settings] as const,
    )

    expect(await page.evaluate(() => engine.setCamera(true))).toBe(true)
    await page.evaluate(() => engine.draw(document.body))
    await expect.poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth)).toBe(640)
    expect(await page.evaluate(() => engine.setMicrophone(false))).toBe(false)

    const outcome = await page.evaluate(() =>
      engine.join({ room: 'r1', token: 'eyJ', id: '15', isVideo: true }).then(
        () => 'in',
        (error) => `out: ${error?.message ?? error}`,
      ),
    )
    expect(outcome).toMatch(/^out: ./)
    await page.evaluate(() => engine.destroy())
  })
