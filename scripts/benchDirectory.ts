import type { Row } from './bench'

const LISTENERS = 500

export const directoryRows: Row[] = [
  {
    what: `scrolling through ${LISTENERS} listeners: longest task`,
    unit: 'ms',
    limit: 50,
    async measure({ page, url }) {
      const setScene = (name?: string) =>
        fetch(`${url}/control/scene`, { method: 'POST', body: JSON.stringify({ name }) })
      await setScene('crowd')
      await page.goto(`${url}/?user=15#/pages/utterance/utterance`)
      await page.locator('article').first().waitFor()
      await page.waitForTimeout(500)
      const longest = await page.evaluate(async (listeners) => {
        let longest = 0
        new PerformanceObserver((list) => {
          longest = Math.max(longest, ...list.getEntries().map(({ duration }) => duration))
        }).observe({ type: 'longtask' })
        const scroller = document.querySelector('[data-page="pages/utterance/utterance"] .scroller')
        while (document.querySelectorAll('article').length < listeners) {
          scroller?.scrollBy({ top: 400, behavior: 'instant' })
          await new Promise(requestAnimationFrame)
        }
        return longest
      }, LISTENERS)
      await setScene()
      return longest
    },
  },
]
