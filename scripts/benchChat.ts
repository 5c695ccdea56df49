import type { Browser, Page } from '@playwright/test'
import type { Row, Window } from './bench'

declare const velqa: {
  events: { emit(name: string, frame: object): void }
}

const TYPED = '其实我想说的是，今天我又路过了那家面馆，门口的灯还亮着'

export const chatRows: Row[] = [
  {
    what: 'a sent text, from the tap to the own screen',
    unit: 'ms',
    limit: 50,
    async measure({ page, url }) {
      await openChat(page, url, 15, 27)
      const text = `在吗 ${Date.now()}`
      const shown = watchFor(page, text)
      const tapped = await send(page, text)
      return (await shown) - tapped
    },
  },
  {
    what: "a sent text, from the tap to the partner's screen",
    unit: 'ms',
    limit: 200,
    async measure({ page, url }) {
      const partner = await (page.context().browser() as Browser).newPage()
      await openChat(partner, url, 27, 15)
      await openChat(page, url, 15, 27)
      await page.waitForTimeout(500)
      const text = `听得到吗 ${Date.now()}`
      const shown = watchFor(partner, text)
      const tapped = await send(page, text)
      const ms = (await shown) - tapped
      await partner.close()
      return ms
    },
  },
  {
    what: 'typing in a chat with 1,000 new messages: longest task',
    unit: 'ms',
    limit: 50,
    async measure({ page, url }) {
      await openLongChat(page, url)
      const longest = longestTask(page, 2000)
      await page.getByLabel('输入消息').pressSequentially(TYPED, { delay: 30 })
      return longest
    },
  },
  {
    what: 'reading back through these 1,000 messages: longest task',
    unit: 'ms',
    limit: 50,
    async measure({ page, url }) {
      await openLongChat(page, url)
      const longest = longestTask(page, 2500)
      await page.getByRole('log').evaluate(async (list) => {
        for (let step = 0; step < 100; step++) {
          list.parentElement?.scrollBy({ top: -500, behavior: 'instant' })
          await new Promise(requestAnimationFrame)
        }
      })
      return longest
    },
  },
  {
    what: 'reading back to the first of 1,000 messages: longest task',
    unit: 'ms',
    limit: 50,
    measure: async (window) => (await readBack(window, false)).longest,
  },
  {
    what: 'the same: what is in view moves by',
    unit: 'px',
    limit: 0,
    measure: async (window) => (await readBack(window, true)).moved,
  },
  {
    what: 'elements in a chat with 1,000 new messages',
    unit: '',
    limit: 3000,
    async measure({ page, url }) {
      await openLongChat(page, url)
      return page.locator('*').count()
    },
  },
]

/** 15 looks for evidence in what 2001 has written. */
async function readBack({ page, url }: Window, looksForMoves: boolean) {
  const control = (name: string, fields: object) =>
    fetch(`${url}/control/${name}`, { method: 'POST', body: JSON.stringify(fields) })
  await control('scene', { name: 'crowd' })
  const param = encodeURIComponent('/chat/15/2001/1000')
  await page.goto(`${url}/?user=15#/pages/module_my/reportingCenter/reporChat?param=${param}`)
  await page.locator('article').last().waitFor()
  await page.waitForTimeout(300)
  const figures = await page.getByRole('log').evaluate(async (list, looksForMoves) => {
    const area = list.parentElement as HTMLElement
    let longest = 0
    new PerformanceObserver((tasks) => {
      longest = Math.max(longest, ...tasks.getEntries().map(({ duration }) => duration))
    }).observe({ type: 'longtask' })

    let moved = 0
    const end = Date.now() + 60_000
    while (!area.textContent?.includes('暂无更多')) {
      if (Date.now() > end) throw new Error('The first message has not come')
      area.scrollBy({ top: -500, behavior: 'instant' })
      await new Promise(requestAnimationFrame)
      // To look costs time too.
      if (!looksForMoves) continue
      const { top } = area.getBoundingClientRect()
      const seen = [...list.querySelectorAll('article')].find((row) => row.getBoundingClientRect().bottom > top)
      const place = seen?.getBoundingClientRect().top ?? 0
      await new Promise(requestAnimationFrame)
      if (seen?.isConnected) moved = Math.max(moved, Math.abs(seen.getBoundingClientRect().top - place))
    }
    // What is less than a pixel is rounding.
    return { longest, moved: Math.floor(moved) }
  }, looksForMoves)
  await control('scene', {})
  return figures
}

async function openLongChat(page: Page, url: string) {
  await openChat(page, url, 15, 27)
  await page.evaluate(() => {
    for (let mid = 300_001; mid <= 301_000; mid++) {
      velqa.events.emit('UserChat', { type: 'text', msg: `第${mid}句`, tid: 27, fid: 15, push_mid: mid })
    }
  })
  await page.getByText('第301000句').waitFor()
  await page.waitForTimeout(1000)
}

export const longestTask = (page: Page, ms: number) =>
  page.evaluate(
    (ms) =>
      new Promise<number>((resolve) => {
        let longest = 0
        new PerformanceObserver((list) => {
          longest = Math.max(longest, ...list.getEntries().map(({ duration }) => duration))
        }).observe({ type: 'longtask' })
        setTimeout(() => resolve(longest), ms)
      }),
    ms,
  )

async function openChat(page: Page, url: string, own: number, partner: number) {
  const param = encodeURIComponent(`/chat/${own}/${partner}/903`)
  await page.goto(`${url}/?user=${own}&as=web#/pages/module_utterance/chat?param=${param}`)
  await page.locator('article').last().waitFor()
  await page.waitForTimeout(300)
}

/** When the text has been painted, by the clock that all windows share. */
const watchFor = (page: Page, text: string) =>
  page.evaluate(
    (text) =>
      new Promise<number>((resolve) => {
        const search = setInterval(() => {
          if (![...document.querySelectorAll('article')].at(-1)?.textContent?.includes(text)) return
          clearInterval(search)
          requestAnimationFrame(() => setTimeout(() => resolve(Date.now())))
        }, 1)
      }),
    text,
  )

async function send(page: Page, text: string) {
  await page.getByLabel('输入消息').fill(text)
  return page.getByText('发送', { exact: true }).evaluate((button: HTMLElement) => {
    const tapped = Date.now()
    button.click()
    return tapped
  })
}
