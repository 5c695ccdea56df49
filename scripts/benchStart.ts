import { writeFile } from 'node:fs/promises'
import type { Browser } from '@playwright/test'
import { startService } from '../service/start'
import { buildForPeople } from './buildForPeople'
import { openPhone, SLOWER } from './phoneWindow'

const DIST = 'dist-standin/people'
const RUNS = 9
/** So much longer than the static page the app may take: a guard, since nothing single is left to save. */
const LIMIT = 1.8

/** Where somebody may begin, as whom, and what is the last to come of what they look for there. */
const starts = [
  { what: 'first listeners on the consult tab', path: 'pages/utterance/utterance', last: 'article', person: 15 },
  { what: 'first listeners on the home tab', path: 'pages/home/home', last: 'article', person: 15 },
  { what: 'first listeners on the home tab, signed out', path: 'pages/home/home', last: 'article' },
  { what: 'first post of the tree hole', path: 'pages/mind/mind', last: 'article', person: 15 },
  {
    what: 'a listener’s page from a link',
    path: 'pages/module_my/personal?id=27&auth=1',
    last: '[aria-label^="通话 "]',
    person: 15,
  },
]

/**
 * How soon they come, in the build for people. Beside each the same screen as a static page: milliseconds differ from
 * machine to machine, and from minute to minute.
 */
export async function measureStarts(browser: Browser) {
  await buildForPeople(DIST)
  const service = await startService({ port: 0, socketPort: 0, dist: DIST })
  const rows = []
  for (const { what, path, last, person } of starts) {
    const store = { hasConsent: true, ...(person && (await signIn(service.url, person))) }
    const { still, figure } = await compare(browser, service.url, path, last, store)
    rows.push({
      what: `${what}, processor slowed ${SLOWER} times (as a static page: ${still.toFixed()} ms)`,
      unit: 'ms' as const,
      limit: Math.round(still * LIMIT),
      figure,
    })
  }
  await service.close()
  return rows
}

/** What the phone keeps of somebody who is signed in. */
async function signIn(url: string, id: number) {
  const reply = await fetch(`${url}/control/login`, { method: 'POST', body: JSON.stringify({ id }) })
  const { token, user } = await reply.json()
  return { token, userinfo: user, set_uid: id }
}

async function compare(browser: Browser, url: string, path: string, last: string, store: object) {
  const app = `${url}/#/${path}`
  const copy = `${url}/copy.html`
  const { page } = await show(browser, app, last, store)
  await writeFile(`${DIST}/copy.html`, page)
  const times = { app: [] as number[], copy: [] as number[] }
  for (let run = 0; run < RUNS; run++) {
    times.app.push((await show(browser, app, last, store)).ms)
    times.copy.push((await show(browser, copy, last, store)).ms)
  }
  return { still: median(times.copy), figure: median(times.app) }
}

export const median = (figures: number[]) => figures.sort((a, b) => a - b)[Math.floor(figures.length / 2)]

/** Opens an address in a browser that has not seen it: when `last` was painted, and the page as it was then. */
async function show(browser: Browser, url: string, last: string, store: object) {
  const { send, evaluate, slowDown, close } = await openPhone(browser)
  await slowDown()
  await send('Page.enable')
  await send('Page.addScriptToEvaluateOnNewDocument', {
    source: `(${watch})(${JSON.stringify(store)}, ${JSON.stringify(last)})`,
  })
  await send('Page.navigate', { url })
  const shown = await evaluate<{ ms: number; page: string }>('shown')
  await close()
  return shown
}

/** Runs in the page, as text. */
const watch = `(store, last) => {
  for (const [key, value] of Object.entries(store)) localStorage.setItem('velqa:' + key, JSON.stringify(value))
  // The browser tells when the texts of an element are on the screen.
  const painted = new Promise((resolve) => {
    new PerformanceObserver((list) => resolve(list.getEntries()[0].renderTime)).observe({ type: 'element', buffered: true })
  })
  window.shown = new Promise((resolve) => {
    new MutationObserver((_, observer) => {
      const found = document.querySelector(last)
      if (!found) return
      observer.disconnect()
      for (const part of [found, ...found.querySelectorAll('*')]) part.setAttribute('elementtiming', 'last')
      // A timer would wait behind all that the page still has to do.
      requestAnimationFrame(() => scheduler.postTask(async () => {
        const copy = document.documentElement.cloneNode(true)
        for (const element of copy.querySelectorAll('script, link:not([rel=stylesheet])')) element.remove()
        resolve({ ms: await painted, page: '<!doctype html>' + copy.outerHTML })
      }, { priority: 'user-blocking' }))
    }).observe(document, { childList: true, subtree: true })
  })
}`
