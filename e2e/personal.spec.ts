import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, enterPassword, expectPage, field, title } from './steps'

const PERSONAL = 'pages/module_my/personal'
const CHAT = 'pages/module_utterance/chat'
const LIN = `${PERSONAL}?id=27&auth=1`

const scrolled = (page: Page) =>
  page.evaluate((path) => document.querySelector(`[data-page="${path}"] .scroller`)?.scrollTop, PERSONAL)

test('somebody sees a face, hears a voice, orders, comes back and calls; the listener’s one answer stands there', async ({
  open,
  service,
}) => {
  test.setTimeout(60_000)
  const user = await open({ user: 15, path: 'pages/utterance/utterance' })
  await button(user, '林知夏的主页').tap()
  await expect(title(user)).toHaveText('林知夏')
  const voice = user.getByRole('button', { name: '3”' })
  await voice.tap()
  await expect(voice).toHaveAttribute('aria-pressed', 'true')

  await button(user, '下单 通话成长套餐').tap()
  await expectPage(user, CHAT)
  await button(user, '确定').tap()
  await user.getByText('Velqa豆支付').tap()
  await button(user, '确认支付').tap()
  await button(user, '完成').tap()
  await expectPage(user, CHAT)
  expect((await service.ordered()).length).toBe(1)
  await user.evaluate(() => velqa.pages.back())
  await expectPage(user, PERSONAL)
  await expect(voice).toHaveAttribute('aria-pressed', 'false')
  expect(await scrolled(user)).toBeGreaterThan(0)
  await button(user, '立即通话').tap()
  await expect(button(user, '拨打')).toBeVisible()

  const listener = await open({ user: 27, path: LIN })
  await expect(button(listener, '举报')).toHaveCount(0)
  await expect(button(listener, '立即聊天')).toHaveCount(0)
  await button(listener, '回复').first().tap()
  await field(listener, '输入回复内容...').fill('谢谢你愿意说出来。')
  await button(listener, '发送').dblclick()
  await expect(listener.getByText('倾听师回复：')).toHaveCount(1)

  const reader = await open({ user: 1001, path: LIN })
  await expect(reader.getByText('谢谢你愿意说出来。')).toHaveCount(1)
  expect(await service.asked('EvaluateComments/create')).toHaveLength(1)
})

test('whoever follows a shared link and wants to talk logs in, and stands on the same page, now with free minutes', async ({
  open,
  service,
}) => {
  const sharer = await open({ user: 15, path: `${PERSONAL}?id=2001&auth=1` })
  await button(sharer, '分享').tap()
  await button(sharer, '微信').tap()
  const card = await sharer.getByRole('alertdialog').innerText()
  const [path] = card.match(/pages\/module_my\/personal\?\S+/) ?? []

  await service.control('scene', { set: { people: { 15: { has_paid: false } } } })
  const page = await open({ path })
  await expect(button(page, '通话 ￥3/分钟')).toBeVisible()
  const place = await button(page, '立即聊天').boundingBox()
  await button(page, '立即聊天').tap()
  await enterPassword(page, '13800000015', 'velqa15!')
  await expectPage(page, PERSONAL)
  await expect(button(page, '通话 免费5分钟')).toBeVisible()
  expect(await button(page, '立即聊天').boundingBox()).toEqual(place)
  await button(page, '立即聊天').tap()
  await expectPage(page, CHAT)
})

test('the chat keeps its place until the price of a call has come', async ({ open, service }) => {
  await service.control('reply', { path: 'getMinuteData', delay: 1500 })
  const page = await open({ user: 15, path: LIN })
  const chat = button(page, '立即聊天')
  const before = await chat.boundingBox()
  await expect(page.getByRole('button', { name: /^通话/ })).toHaveCount(0)
  await expect(button(page, '通话 ￥2/分钟')).toBeVisible()
  expect(await chat.boundingBox()).toEqual(before)
})

test('a listener follows a user, and somebody leaves a word on the listener’s board', async ({ open, service }) => {
  const listener = await open({ user: 27, path: `${PERSONAL}?id=1001&auth=0` })
  await button(listener, '关注').tap()
  await expect(button(listener, '已关注')).toBeVisible()
  await listener.reload()
  await button(listener, '已关注').tap()
  await expect(button(listener, '关注')).toBeVisible()
  expect(await service.asked('UserFollow/create')).toMatchObject([{ status: 1 }, { status: 0 }])

  const page = await open({ user: 15, path: LIN })
  await button(page, '留言').tap()
  await button(page, '留个言吧...').tap()
  await field(page, '请输入内容').fill('今晚睡着了')
  await button(page, '发表').tap()
  await expect(page.getByText('今晚睡着了')).toBeVisible()
  await button(page, '删除留言').first().tap()
  await expect(page.getByText('今晚睡着了')).toHaveCount(0)
})
