/*
 * Measures the longest task while somebody types at the end of a nearly full text field.
 */
import type { Row } from './bench'
import { longestTask } from './benchChat'

const LONG = '我自己也熬过一段整夜睡不着的日子，知道凌晨两点的安静有多吵。'

export const formRows: Row[] = [
  {
    what: 'typing at the end of 2,000 characters: longest task',
    unit: 'ms',
    limit: 50,
    async measure({ page, url }) {
      await page.goto(`${url}/?user=27#/pages/module_my/introduction`)
      const field = page.getByPlaceholder('请输入简介')
      await field.fill(LONG.repeat(100).slice(0, 1960))
      await page.waitForTimeout(1000)
      // Not awaited yet, so that it watches the typing: 30 characters, 40 ms apart, after the 1960
      // filled in.
      const longest = longestTask(page, 2500)
      await field.press('End')
      await field.pressSequentially(LONG, { delay: 40 })
      return longest
    },
  },
]
