/*
 * Times how long a poster takes to finish after the last tap that leads to it. Each entry of the
 * list becomes one row, and the clock runs inside the page.
 */
import type { Row } from './bench'

/** Each with the taps that lead to it, and what is told once it is there. */
const posters = [
  { name: 'a board', path: 'rankingList', taps: ['分享', '点击去保存图片'], done: '保存成功!' },
  { name: 'an invitation', path: 'invite', taps: ['点击分享', '生成海报'], done: '绘制完成' },
]

export const posterRows: Row[] = posters.map(({ name, path, taps, done }) => ({
  what: `the poster of ${name}, from the tap until it is finished`,
  unit: 'ms',
  limit: 1000,
  async measure({ page, url }) {
    await page.goto(`${url}/?user=27#/pages/module_my/${path}`)
    await page.waitForTimeout(1000)
    // All but the last tap only prepare: for the board, 分享 is tapped here and 点击去保存图片 is timed
    // below.
    for (const tap of taps.slice(0, -1)) await page.getByRole('button', { name: tap, exact: true }).tap()
    await page.waitForTimeout(500)
    const button = page.getByRole('button', { name: taps.at(-1) })
    return button.evaluate(
      (button: HTMLElement, done) =>
        new Promise<number>((resolve) => {
          const tapped = performance.now()
          button.click()
          // Looks every 5 ms, so the figure can be late by about that much.
          const search = setInterval(() => {
            if (!document.body.textContent?.includes(done)) return
            clearInterval(search)
            resolve(performance.now() - tapped)
          }, 5)
        }),
      done,
    )
  },
}))
