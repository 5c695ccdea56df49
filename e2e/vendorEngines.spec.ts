import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { test as base, expect } from '@playwright/test'
import { build } from 'vite'
import { allowOnly } from '../scripts/ownScripts'
import { startService } from '../service/start'
import type { CallEngine, CallEngines, CallListeners } from '../src/platform/vendors/callEngines'

declare global {
  var engines: CallEngines
  var engine: CallEngine
  /** Whatever has been opened of microphone and camera. */
  var opened: MediaStreamTrack[]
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
        allowOnly(`<meta charset="utf-8"><script type="module">
          import { webCallEngines } from './engines.js'
          globalThis.engines = webCallEngines({ tencent: true, qiniu: true, netease: true })
        </script><body>`),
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

const room = { appId: 'a1', roomName: 'r1', userId: '15', expireAt: 4_000_000_000, permission: 'user' }
/** Written as Qiniu's are, which reads it before it asks anybody. */
const token = `key:sign:${btoa(JSON.stringify(room))}`

for (const [vendor, settings] of [
  ['tencent', { sdkAppId: 1400000000 }],
  ['qiniu', {}],
  ['netease', { engine: { appKey: '0'.repeat(32) } }],
] as const)
  test(`${vendor}: one sees oneself and mutes oneself; who does not get in is told, and no log holds the token`, async ({
    page,
    address,
  }) => {
    const logged: string[] = []
    page.on('console', (message) => logged.push(message.text()))
    await page.route(
      (url) => !url.href.startsWith(address),
      (route) => route.abort(),
    )
    await page.addInitScript(() => {
      globalThis.opened = []
      const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
      navigator.mediaDevices.getUserMedia = async (kind) => {
        const stream = await open(kind)
        opened.push(...stream.getTracks())
        return stream
      }
    })
    await page.goto(address)
    await page.waitForFunction(() => 'engines' in globalThis)
    expect(await page.evaluate((vendor) => engines.isAvailable(vendor), vendor)).toBe(true)
    // What was fetched while it rang serves without a network.
    await page.evaluate((vendor) => engines.prepare(vendor), vendor)
    await page.context().setOffline(true)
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

    await page.clock.install()
    let outcome = ''
    page
      .evaluate(
        (token) =>
          engine.join({ room: 'r1', token, id: '15', isVideo: true }).then(
            () => 'in',
            (error) => `out: ${error?.message ?? error}`,
          ),
        token,
      )
      .then((text) => {
        outcome = text
      })
    // One of them would never say so.
    while (!outcome) await page.clock.runFor(1000)
    expect(outcome).toMatch(/^out: ./)
    expect(logged.concat(outcome).filter((text) => text.includes(token))).toEqual([])
    await Promise.all([page.evaluate(() => engine.destroy()), page.clock.runFor(3000)])
    expect(await page.evaluate(() => opened.map(({ kind, readyState }) => `${kind} ${readyState}`))).toEqual([
      'video ended',
      'audio ended',
    ])
  })
