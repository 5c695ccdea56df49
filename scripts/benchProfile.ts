/*
 * Times how long a listener's page takes to become readable after a tap on the card, with tap and
 * search on the page's own clock.
 */
import type { Row } from './bench'

/** Whatever one decides by. */
const TEXTS = ['林知夏', '即时倾诉', '￥2/分钟', '立即聊天']

export const profileRows: Row[] = [
  {
    what: 'a listener’s page, from the tap on a card until name, price and buttons can be read',
    unit: 'ms',
    limit: 200,
    async measure({ page, url }) {
      await page.goto(`${url}/?user=15#/pages/utterance/utterance`)
      const card = page.getByRole('button', { name: '林知夏的主页' })
      await card.waitFor()
      await page.waitForTimeout(500)
      return card.evaluate(
        (card: HTMLElement, texts) =>
          new Promise<number>((resolve) => {
            const tapped = performance.now()
            card.click()
            const search = setInterval(() => {
              // Searches only the opened page, since the card itself already bears the listener's
              // name. Until that page exists the text is empty and the search goes on.
              const shown = document.querySelector('[data-page="pages/module_my/personal"]')?.textContent ?? ''
              if (!texts.every((text) => shown.includes(text))) return
              clearInterval(search)
              requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - tapped)))
            }, 1)
          }),
        TEXTS,
      )
    },
  },
]
