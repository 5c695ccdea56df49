/*
 * Measures how much memory stays taken after many chats have been opened and closed. The same loop
 * runs twice, first as a warm-up and then for the count, and the heap is read after each. The
 * figure is the difference, so it can be negative.
 */
import type { Row } from './bench'

declare const velqa: {
  pages: typeof import('../src/platform/pages/stack').pages
  user: typeof import('../src/common/user').$user
}

const CHATS = 60
/** What is loaded once, for the first chats, does not count. */
const BEFORE = 5

export const memoryRows: Row[] = [
  {
    what: `memory that stays taken after ${CHATS} chats`,
    unit: 'MB',
    limit: 3,
    async measure({ page, url }) {
      await fetch(`${url}/control/scene`, { method: 'POST', body: '{"name":"crowd"}' })
      await page.goto(`${url}/?user=15`)
      await page.getByRole('navigation').getByRole('button', { name: '消息' }).waitFor()
      const devtools = await page.context().newCDPSession(page)
      // Garbage is collected first, so that only what is still referenced counts. Bytes become MB
      // of a million each.
      const memory = async () => {
        await devtools.send('HeapProfiler.collectGarbage')
        return (await devtools.send('Runtime.getHeapUsage')).usedSize / 1e6
      }
      const openChats = (from: number, until: number) =>
        page.evaluate(
          async ([from, until]) => {
            for (let partner = from; partner < until; partner++) {
              const reply = await velqa.user.chatVerify(partner)
              await velqa.pages.push('pages/module_utterance/chat', { param: reply?.data?.url })
              await new Promise((resolve) => setTimeout(resolve, 50))
              // Going back each time keeps the stack from growing, so what remains was kept by
              // something other than open pages.
              await velqa.pages.back()
            }
          },
          [from, until],
        )
      // The end is exclusive: 10001 to 10005 warm up, 10006 to 10065 are measured, and no partner
      // comes twice.
      const first = 10_001
      await openChats(first, first + BEFORE)
      const before = await memory()
      await openChats(first + BEFORE, first + BEFORE + CHATS)
      await page.waitForTimeout(1000)
      const after = await memory()
      await fetch(`${url}/control/scene`, { method: 'POST', body: '{}' })
      return after - before
    },
  },
]
