import type { Page } from '@playwright/test'
import type { Person } from '../service/start'
import { expect, test } from './fixture'

const TAB = 'pages/utterance/utterance'
const CHAT = 'pages/module_utterance/chat'

const cards = (page: Page) => page.locator('article')
const names = (page: Page) => cards(page).locator('.name b').allTextContents()
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const top = (page: Page) => page.evaluate(() => velqa.pages.top?.path)
const openedChat = (page: Page) => expect.poll(() => top(page)).toBe(CHAT)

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

  const { value } = await service.control('world', { path: 'people' })
  const listeners = (Object.values(value) as Person[])
    .flatMap(({ nickname, listener, is_blocked }) => (listener && !is_blocked ? { nickname, rank: listener.rank } : []))
    .sort((a, b) => a.rank - b.rank)
  expect(await names(page)).toEqual(listeners.map(({ nickname }) => nickname))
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
  await expect.poll(() => top(page)).toBe('pages/module_my/personal')
  await page.goBack()
  await expect.poll(() => top(page)).toBe(TAB)
  await expect(cards(page).nth(6)).toBeInViewport()
  expect((await names(page)).slice(0, found.length)).toEqual(found)
  await expect.poll(async () => (await service.control('requests', { path: 'getV3UserInfo' })).requests).toHaveLength(1)
  const { requests } = await service.control('requests', { path: 'getV3TeacherList' })
  expect(requests.filter(({ body }: { body: string }) => JSON.parse(body).page === 0)).toEqual([])
})

test('text and button of a card lead to the same chat: one to write, one to call', async ({ open }) => {
  const page = await open({ user: 15, path: TAB })
  const query = () => page.evaluate(() => velqa.pages.top?.query)
  const card = cards(page).filter({ hasText: '林知夏' })

  await card.getByText('国家二级心理咨询师').click()
  await openedChat(page)
  expect(await query()).toEqual({ param: '/chat/15/27/903', layer: '1', recommended: '' })
  await page.evaluate(() => velqa.pages.back())
  await expect.poll(() => top(page)).toBe(TAB)

  await card.getByRole('button', { name: '立即通话' }).click()
  await openedChat(page)
  expect(await query()).toEqual({ param: '/chat/15/27/903', layer: '2' })
})

test('a listener who refuses says so, and nothing opens', async ({ open, service }) => {
  const page = await open({ user: 15, path: TAB })
  for (const tap of ['婚姻家庭咨询师', '立即通话']) {
    await service.control('reply', { path: 'im/Mark/verify', code: 0, msg: `${tap}：对方暂时不接收你的消息` })
    await cards(page).filter({ hasText: '沈静' }).getByText(tap).click()
    await expect(page.getByText(`${tap}：对方暂时不接收你的消息`)).toBeVisible()
    expect(await top(page)).toBe(TAB)
  }
})

test('somebody who is not signed in comes back from the log-in to the same list', async ({ open, service }) => {
  const page = await open({ path: TAB })
  await cards(page).filter({ hasText: '沈静' }).getByRole('button', { name: '立即通话' }).click()
  await expect.poll(() => top(page)).toBe('pages/login/login')
  expect((await service.control('requests', { path: 'im/Mark/verify' })).requests).toEqual([])

  await button(page, '用户密码登入').click()
  await page.getByPlaceholder('请输入手机号').fill('13800000015')
  await page.getByPlaceholder('请输入密码').fill('velqa15!')
  await page.getByText('阅读并同意').click()
  await button(page, '登录/注册').click()
  await expect.poll(() => top(page)).toBe(TAB)
  await cards(page).filter({ hasText: '沈静' }).getByRole('button', { name: '立即通话' }).click()
  await openedChat(page)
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
