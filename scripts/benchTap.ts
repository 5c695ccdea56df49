import type { Browser } from '@playwright/test'
import { median } from './benchStart'
import { openPhone, SLOWER } from './phoneWindow'

const RUNS = 7
/** So much longer than a page of plain text a chat may take. */
const LIMIT = 2.5
/** So soon people tap what they have been waiting for. */
const LOOK_MS = 1000

interface Tap {
  from: string
  row: string
  to: string
}

const agreement: Tap = {
  from: 'pages/module_my/agreement',
  row: 'li button',
  to: '[data-page="pages/module_my/agreementdetails"] article',
}
const chat: Tap = {
  from: 'pages/utterance/utterance',
  row: 'article .text',
  to: '[data-page="pages/module_utterance/chat"] article',
}

/** The most important tap, beside the quickest page: milliseconds differ from machine to machine, and from minute to minute. */
export async function measureTaps(browser: Browser, url: string) {
  const times = { agreement: [] as number[], chat: [] as number[] }
  for (let run = 0; run < RUNS; run++) {
    times.agreement.push(await follow(browser, url, agreement))
    times.chat.push(await follow(browser, url, chat))
  }
  const text = median(times.agreement)
  const slowed = `processor slowed ${SLOWER} times`
  return [
    { what: `from the tap on an agreement to its text, ${slowed}`, unit: 'ms' as const, figure: text },
    {
      what: `from the tap on a listener’s card to the first message, ${slowed}`,
      unit: 'ms' as const,
      limit: Math.round(text * LIMIT),
      figure: median(times.chat),
    },
  ]
}

/** How long it takes from the tap until the page that it opens has drawn what people look for. */
async function follow(browser: Browser, url: string, { from, row, to }: Tap) {
  const { send, evaluate, slowDown, close } = await openPhone(browser)
  await send('Page.navigate', { url: `${url}/?user=15#/${from}` })
  await evaluate(`(${find})(${JSON.stringify(row)})`)
  await new Promise((resolve) => setTimeout(resolve, LOOK_MS))
  await slowDown()
  const ms = await evaluate<number>(`(${tap})(${JSON.stringify(row)}, ${JSON.stringify(to)})`)
  await close()
  return ms
}

/** Both run in the page, as text. */
const find = `async (row) => {
  while (!document.querySelector(row)) await new Promise((resolve) => setTimeout(resolve, 50))
}`
const tap = `(row, to) => new Promise((resolve) => {
  const tapped = performance.now()
  new MutationObserver((_, observer) => {
    if (!document.querySelector(to)) return
    observer.disconnect()
    // A timer would wait behind all that the page still has to do.
    const drawn = () => resolve(performance.now() - tapped)
    requestAnimationFrame(() => scheduler.postTask(drawn, { priority: 'user-blocking' }))
  }).observe(document, { childList: true, subtree: true })
  document.querySelector(row).click()
})`
