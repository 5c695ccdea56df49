/*
 * Measures the longest task while scrolling through posts, with the walk shared with the
 * directory, and while typing at the end of a very long post.
 */
import type { Row } from './bench'
import { longestTask } from './benchChat'
import { scrollThrough } from './benchDirectory'

const LONGEST_POST = 5000
const TYPED = '写到这里，天已经快亮了'

export const treeHoleRows: Row[] = [
  {
    what: 'scrolling through 500 posts: longest task',
    unit: 'ms',
    limit: 50,
    measure: async (window) => (await scrollThrough(window, { path: 'pages/mind/mind' })).longestTask,
  },
  {
    what: `typing at the end of a post of ${LONGEST_POST} characters: longest task`,
    unit: 'ms',
    limit: 50,
    async measure({ page, url }) {
      await page.goto(`${url}/?user=15#/pages/module_mind/release`)
      const post = page.getByPlaceholder('请输入树洞信息')
      // Leaves room for what is typed: 4989 characters filled in and 11 typed make exactly 5000.
      await post.fill('夜'.repeat(LONGEST_POST - TYPED.length))
      await page.waitForTimeout(500)
      const longest = longestTask(page, 1000)
      await post.press('End')
      await post.pressSequentially(TYPED, { delay: 30 })
      return longest
    },
  },
]
