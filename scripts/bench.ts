// Measures how fast the app answers and prints the figures beside their limits. `npm run bench` builds it first.
import { type Browser, chromium, devices } from '@playwright/test'
import { startService } from '../service/start'
import { callRows } from './benchCalls'
import { chatRows } from './benchChat'
import { directoryRows } from './benchDirectory'
import { formRows } from './benchForms'
import { matchingRows } from './benchMatching'
import { memoryRows } from './benchMemory'
import { posterRows } from './benchPosters'
import { profileRows } from './benchProfile'
import { measureStarts, median } from './benchStart'
import { measureTaps } from './benchTap'
import { treeHoleRows } from './benchTreeHole'
import { findBrowser } from './browser'

declare const velqa: { pages: typeof import('../src/platform/pages/stack').pages }

const DIST = 'dist-standin'
const RUNS = 7

export type Window = Awaited<ReturnType<typeof openWindow>>

export interface Row {
  what: string
  unit: 'KB' | 'MB' | 'ms' | 'px' | ''
  limit: number
  /** Called several times, each with a browser that has not seen the app; the median counts. */
  measure(window: Window): Promise<number>
}

const rows: Row[] = [
  {
    what: 'first tap on a tab, until the screen answers',
    unit: 'ms',
    limit: 100,
    async measure({ page, url }) {
      await page.goto(`${url}/?user=15#/pages/utterance/utterance`)
      await page.getByRole('navigation').getByRole('button', { name: '消息' }).tap()
      await page.waitForTimeout(300)
      return page.evaluate(
        () =>
          new Promise<number>((resolve) => {
            new PerformanceObserver((list) =>
              resolve(Math.max(...list.getEntries().map((event) => event.duration))),
            ).observe({ type: 'event', buffered: true, durationThreshold: 16 } as PerformanceObserverInit)
            setTimeout(resolve, 300, 16)
          }),
      )
    },
  },
  {
    what: 'opening a page for the first time',
    unit: 'ms',
    limit: 60,
    async measure({ page, url }) {
      await page.goto(`${url}/?user=15`)
      await page.getByRole('navigation').getByRole('button', { name: '消息' }).waitFor()
      await page.waitForTimeout(300)
      return page.evaluate(async () => {
        const start = performance.now()
        await velqa.pages.push('pages/module_my/qssetup')
        await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
        return performance.now() - start
      })
    },
  },
  ...chatRows,
  ...directoryRows,
  ...profileRows,
  ...formRows,
  ...posterRows,
  ...matchingRows,
  ...treeHoleRows,
  ...memoryRows,
  ...callRows,
]

const service = await startService({ port: 0, socketPort: 0, dist: DIST })
const browser = await chromium.launch({
  executablePath: await findBrowser(),
  args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', '--allow-loopback-in-peer-connection'],
})
/** Rows that are measured in turn with what they are compared with. */
const comparisons = { 'first page': measureStarts, 'first message after a tap': measureTaps }
/** `npm run bench -- poster` measures only the rows that say so, `-- tap` also these two. */
const word = process.argv[2] ?? ''
const results: (Pick<Row, 'what' | 'unit'> & { limit?: number; figure: number })[] = []
for (const [name, measure] of Object.entries(comparisons)) {
  if (name.includes(word)) results.push(...(await measure(browser, service.url)))
}
for (const row of rows.filter(({ what }) => what.includes(word))) {
  const figure = await repeat(row).catch((error) => {
    console.error(`${row.what}: ${error.message}`)
    return Number.NaN
  })
  results.push({ ...row, figure })
}
await browser.close()
await service.close()

console.table(
  Object.fromEntries(
    results.map(({ what, unit, limit, figure }) => [
      what,
      {
        measured: `${figure.toFixed(unit.endsWith('B') ? 1 : 0)} ${unit}`,
        'at most': limit === undefined ? '' : `${limit} ${unit}`,
        ok: limit === undefined || figure <= limit,
      },
    ]),
  ),
)

async function repeat({ measure }: Row) {
  const figures = []
  for (let run = 0; run < RUNS; run++) {
    const window = await openWindow(browser, service.url)
    figures.push(await measure(window))
    await window.page.context().close()
  }
  return median(figures)
}

async function openWindow(browser: Browser, url: string) {
  const context = await browser.newContext({ ...devices['Pixel 5'], viewport: { width: 375, height: 812 } })
  const page = await context.newPage()
  const slowDown = async (rate: number) => {
    const devtools = await context.newCDPSession(page)
    await devtools.send('Emulation.setCPUThrottlingRate', { rate })
  }
  return { page, url, slowDown }
}
