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
]

async function scrollThrough({ page, url }: Parameters<Row['measure']>[0]) {
  const setScene = (name?: string) => fetch(`${url}/control/scene`, { method: 'POST', body: JSON.stringify({ name }) })
  await setScene('crowd')
  await page.goto(`${url}/?user=15#/pages/utterance/utterance`)
  await page.locator('article').first().waitFor()
  await page.waitForTimeout(500)
  const figures = await page.evaluate(async (listeners) => {
    let longestTask = 0
    new PerformanceObserver((list) => {
      longestTask = Math.max(longestTask, ...list.getEntries().map(({ duration }) => duration))
    }).observe({ type: 'longtask' })
    const scroller = document.querySelector('[data-page="pages/utterance/utterance"] .scroller')
    const seen = new Set<Element>()
    while (seen.size < listeners) {
      scroller?.scrollBy({ top: 400, behavior: 'instant' })
      await new Promise(requestAnimationFrame)
      for (const card of document.querySelectorAll('article')) seen.add(card)
    }
    return { longestTask, elements: document.querySelectorAll('*').length }
  }, LISTENERS)
  await setScene()
  return figures
}
