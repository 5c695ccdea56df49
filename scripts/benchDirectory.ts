/*
 * Measures how smoothly a long list scrolls and how many elements the page then holds. One walk
 * sets the scene, opens the page, scrolls until enough cards have appeared and returns both
 * figures. Each row makes that walk anew and keeps one figure.
 */
import type { Row } from './bench'

const LISTENERS = 500

export const directoryRows: Row[] = [
  {
    what: `scrolling through ${LISTENERS} listeners: longest task`,
    unit: 'ms',
    limit: 50,
    measure: async (window) => (await scrollThrough(window)).longestTask,
  },
  {
    what: `elements in the page after ${LISTENERS} listeners`,
    unit: '',
    limit: 3000,
    measure: async (window) => (await scrollThrough(window)).elements,
  },
  {
    what: `scrolling through a store of ${LISTENERS} listeners: longest task`,
    unit: 'ms',
    limit: 50,
    measure: async (window) => (await scrollThrough(window, STORE)).longestTask,
  },
]

const DIRECTORY = { path: 'pages/utterance/utterance' }
const STORE = { path: 'pages/module_home/store/details', query: '?id=4', tab: '门店成员' }

/** Through the crowd of one page. */
export async function scrollThrough(
  { page, url }: Parameters<Row['measure']>[0],
  { path, query = '', tab }: { path: string; query?: string; tab?: string } = DIRECTORY,
) {
  // Without a name, JSON.stringify drops the key, so the closing call posts {}.
  const setScene = (name?: string) => fetch(`${url}/control/scene`, { method: 'POST', body: JSON.stringify({ name }) })
  await setScene('crowd')
  await page.goto(`${url}/?user=15#/${path}${query}`)
  if (tab) await page.getByRole('tab', { name: tab }).tap()
  await page.locator('article').first().waitFor()
  await page.waitForTimeout(500)
  const figures = await page.evaluate(
    async ({ listeners, path }) => {
      let longestTask = 0
      new PerformanceObserver((list) => {
        // Browsers report only tasks of 50 ms or more, so 0 means that none was that long.
        longestTask = Math.max(longestTask, ...list.getEntries().map(({ duration }) => duration))
      }).observe({ type: 'longtask' })
      const scroller = document.querySelector(`[data-page="${path}"] .scroller`)
      const seen = new Set<Element>()
      // The set counts an element once, however often it is found. The walk ends only at 500
      // different ones, so the scene must supply as many.
      while (seen.size < listeners) {
        scroller?.scrollBy({ top: 400, behavior: 'instant' })
        await new Promise(requestAnimationFrame)
        for (const card of document.querySelectorAll('article')) seen.add(card)
      }
      return { longestTask, elements: document.querySelectorAll('*').length }
    },
    { listeners: LISTENERS, path },
  )
  await setScene()
  return figures
}
