import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, expectPage, held, stackOf, title } from './steps'

const FORM = 'pages/module_home/matching/releaseOrder'
const WAITING = 'pages/module_home/matching/oneMatching'
const CHOICE = 'pages/module_home/matching/matchingSuccess'
const HALL = 'pages/module_home/matching/orderHall'
const CHAT = 'pages/module_utterance/chat'

const card = (page: Page, name: string) => page.getByRole('article', { name })
const signUp = (hall: Page) => button(hall, '立即报名').tap()

async function ask(user: Page) {
  await button(user, '发单').tap()
  await expect(user.getByText('正在为您连线…')).toBeVisible()
}

test('a user asks, two listeners sign up, the chosen one is called, and each hall says how it ended', async ({
  open,
}) => {
  test.setTimeout(60_000)
  const chosen = await open({ user: 27, as: 'web', path: HALL })
  const other = await open({ user: 2001, as: 'web', path: HALL })
  const user = await open({ user: 15, as: 'web', path: FORM })
  await ask(user)
  await signUp(chosen)
  await expectPage(user, CHOICE)
  await signUp(other)
  await expect(card(user, '沈静')).toBeVisible()
  await expect(chosen.getByText('等待用户选择')).toBeVisible()

  await button(user, '立即通话').first().tap()
  await expect(chosen.getByRole('heading', { name: '晚风' })).toBeVisible()
  await button(chosen, '接听').tap()
  for (const page of [user, chosen]) await expect(page.getByText('通话中', { exact: true })).toBeVisible()
  await expect(other.getByText('未被选中')).toBeVisible()

  await button(user, '挂断').tap()
  for (const page of [user, chosen]) await button(page, '确定').tap()
  await expect(button(chosen, '前往倾听')).toBeVisible()
  await expectPage(user, CHAT)
  await button(user, '返回').tap()
  await expectPage(user, FORM)
  expect(await stackOf(user)).toEqual([`/${FORM}`])
})

test('a sign-up reaches the user although their connection was cut meanwhile', async ({ open, service }) => {
  const listener = await open({ user: 27, path: HALL })
  const user = await open({ user: 15, path: FORM })
  await ask(user)
  await expect(button(listener, '立即报名')).toBeVisible()
  await service.control('sockets', { drop: 15, refuse: true })
  await signUp(listener)
  await expect(listener.getByText('等待用户选择')).toBeVisible()
  await expectPage(user, WAITING)
  await service.control('sockets', { refuse: false })
  await expect(card(user, '林知夏')).toBeVisible()
})

test('hasty backs cancel once, and no listener waits for somebody who has left', async ({ open, service }) => {
  const listener = await open({ user: 27, path: HALL })
  const user = await open({ user: 15, path: FORM })
  await service.control('reply', { path: 'MatchOrder/createV2', delay: 1000 })
  await button(user, '发单').tap()
  await expect(held(user).getByText('性别')).toBeVisible()
  await expect(button(listener, '立即报名')).toBeVisible()
  await service.control('reply', { path: 'MatchOrder/cancel', delay: 400 })
  await button(user, '返回').evaluate((back: HTMLElement) => {
    for (let taps = 0; taps < 3; taps++) back.click()
  })
  await expect(title(user)).toHaveText('发单')
  expect(await service.asked('MatchOrder/cancel')).toMatchObject([{ cancel_id: 6 }])
  await expect(button(listener, '立即报名')).toHaveCount(0)
})
