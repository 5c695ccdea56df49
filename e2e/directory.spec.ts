import type { Page } from '@playwright/test'
import type { Person } from '../service/start'
import { expect, test } from './fixture'
import { button, enterPassword, expectPage, queryOf } from './steps'

const TAB = 'pages/utterance/utterance'
const CHAT = 'pages/module_utterance/chat'

const cards = (page: Page) => page.getByRole('article')
const card = (page: Page, name: string) => page.getByRole('article', { name })
const names = (page: Page) => cards(page).evaluateAll((list) => list.map(({ ariaLabel }) => ariaLabel))

test('one scrolls through all listeners, without doubles or gaps, over a page that was lost', async ({
  open,
  service,
}) => {
  await service.control('reply', { path: 'getV3TeacherList', when: { page: 2 }, cut: true })
  const page = await open({ user: 15, path: TAB })
  await expect(cards(page)).toHaveCount(10)
  const end = page.getByText('暂无更多')
  await expect(async () => {
    await cards(page).last().scrollIntoViewIfNeeded()
    const retry = page.getByText('加载失败')
    if (await retry.isVisible()) await retry.click()
    await expect(end).toBeVisible({ timeout: 100 })
  }).toPass()

  const people: Record<string, Person> = await service.look('people')
  const listeners = Object.values(people)
    .flatMap(({ nickname, listener, is_blocked }) => (listener && !is_blocked ? { nickname, rank: listener.rank } : []))
    .sort((a, b) => a.rank - b.rank)
  // What is far from the screen has left the page. On the way back all are there, and nothing moves.
  const { found, heights } = await page.evaluate(async (path) => {
    const scroller = document.querySelector(`[data-page="${path}"] .scroller`) as HTMLElement
    const found: (string | null)[][] = []
    const heights = new Set<number>()
    for (let top = scroller.scrollHeight; top > 0; top -= 300) {
      scroller.scrollTo({ top, behavior: 'instant' })
      for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame)
      heights.add(scroller.scrollHeight)
      const inView = [...scroller.querySelectorAll('article')].filter((card) => {
        const { top, bottom } = card.getBoundingClientRect()
        return bottom > 0 && top < innerHeight
      })
      found.push(inView.map(({ ariaLabel }) => ariaLabel))
    }
    return { found, heights: [...heights] }
  }, TAB)
  expect([...new Set(found.reverse().flat())]).toEqual(listeners.map(({ nickname }) => nickname))
  expect(heights).toHaveLength(1)
})

test('what was filtered shows from its beginning, and is still there after a look at somebody', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: TAB })
  const all = await names(page)
  await cards(page).last().scrollIntoViewIfNeeded()
  await button(page, '筛选').click()
  await button(page, '男').click()
  await button(page, '完成').click()
  await expect(cards(page).first()).toContainText('周予安')
  await expect(cards(page).first()).toBeInViewport()
  await cards(page).nth(6).scrollIntoViewIfNeeded()
  const found = await names(page)
  expect(found).not.toEqual(all)

  await service.control('requests', { clear: true })
  await cards(page).nth(6).getByRole('button', { name: '的主页' }).click()
  await expectPage(page, 'pages/module_my/personal')
  await page.goBack()
  await expectPage(page, TAB)
  await expect(cards(page).nth(6)).toBeInViewport()
  expect((await names(page)).slice(0, found.length)).toEqual(found)
  await expect.poll(() => service.asked('getV3UserInfo')).toHaveLength(2)
  expect(await service.asked('getV3TeacherList')).not.toContainEqual(expect.objectContaining({ page: 0 }))
})

test('text and button of a card lead to the same chat: one to write, one to call', async ({ open }) => {
  const page = await open({ user: 15, path: TAB })
  const lin = card(page, '林知夏')

  await lin.getByText('国家二级心理咨询师').click()
  await expectPage(page, CHAT)
  expect(await queryOf(page)).toEqual({ param: '/chat/15/27/903', layer: '1', recommended: '' })
  await page.evaluate(() => velqa.pages.back())
  await expectPage(page, TAB)

  await lin.getByRole('button', { name: '立即通话' }).click()
  await expectPage(page, CHAT)
  expect(await queryOf(page)).toEqual({ param: '/chat/15/27/903', layer: '2' })
})

test('a listener who refuses says so, and nothing opens', async ({ open, service }) => {
  const page = await open({ user: 15, path: TAB })
  for (const tap of ['婚姻家庭咨询师', '立即通话']) {
    await service.control('reply', { path: 'im/Mark/verify', code: 0, msg: `${tap}：对方暂时不接收你的消息` })
    await card(page, '沈静').getByText(tap).click()
    await expect(page.getByText(`${tap}：对方暂时不接收你的消息`)).toBeVisible()
    await expectPage(page, TAB)
  }
})

test('somebody who is not signed in comes back from the log-in to the same list', async ({ open, service }) => {
  const page = await open({ path: TAB })
  await card(page, '沈静').getByRole('button', { name: '立即通话' }).click()
  await expectPage(page, 'pages/login/login')
  expect(await service.asked('im/Mark/verify')).toEqual([])

  await enterPassword(page, '13800000015', 'velqa15!')
  await expectPage(page, TAB)
  await card(page, '沈静').getByRole('button', { name: '立即通话' }).click()
  await expectPage(page, CHAT)
})

test('a filter without a match offers the way back to everybody', async ({ open }) => {
  const page = await open({ user: 15, path: TAB })
  await button(page, '擅长领域').click()
  await button(page, '失恋分手').click()
  await button(page, '完成').click()
  await expect(cards(page).first()).toContainText('失恋分手')
  await button(page, '筛选').click()
  await button(page, '58-68岁').click()
  await button(page, '单身').click()
  await button(page, '完成').click()
  await expect(page.getByText('暂时没有符合条件的老师')).toBeVisible()
  await button(page, '看看全部老师').click()
  await expect(cards(page)).toHaveCount(10)
})

test('a back closes the open filter before it leaves the list', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/module_home/qtsutterance' })
  await button(page, '筛选').click()
  await expect(button(page, '完成')).toBeVisible()
  await page.goBack()
  await expect(button(page, '完成')).toBeHidden()
  await expectPage(page, 'pages/module_home/qtsutterance')
})
