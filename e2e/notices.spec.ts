import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, expectPage, field, hold, push, row, title, unread } from './steps'

const TAB = 'pages/recommended/recommended'

const view = (page: Page, name: string) => page.getByRole('tab', { name })

test('a listener refuses a refund by a double tap; the buyer reads the reason', async ({ open, service }) => {
  const buyer = await open({ user: 15, path: TAB })
  const listener = await open({ user: 27, path: TAB })
  await expect.poll(service.connections).toHaveLength(2)
  await row(listener, '订单通知').tap()
  await expect(title(listener)).toHaveText('订单通知')
  await row(listener, '退款申请').getByRole('button', { name: '拒绝' }).tap()
  await button(listener, '确认').tap()
  await expect(listener.getByText('请输入拒绝理由!')).toBeVisible()
  await field(listener, '请输入原因').fill('那天我们谈了40分钟')
  await button(listener, '确认').dblclick()
  await expect(row(listener, '退款申请')).toContainText('已拒绝')
  const answers = await service.asked('order/Refund/opinion')
  expect(answers).toHaveLength(1)

  await expect(unread(buyer)).toHaveText('3')
  await row(buyer, '订单通知').tap()
  await expect(buyer.getByText('那天我们谈了40分钟')).toBeVisible()
  await button(buyer, '返回').tap()
  await expect(unread(buyer)).toHaveText('2')
  await push(buyer, `pages/module_my/order_refund_detail?uid=15&fid=27&order_id=${answers[0].order_id}`)
  await expect(buyer.getByText('拒绝退款: 那天我们谈了40分钟')).toBeVisible()
})

test('notices go alone, or together with conversations', async ({ open, service }) => {
  const user = await open({ user: 15, path: TAB })
  await hold(user, row(user, '系统通知'), button(user, '删除该通知'))
  await button(user, '删除该通知').tap()
  await button(user, '确认').tap()
  await expect(row(user, '系统通知')).toHaveCount(0)

  await hold(user, row(user, '互动'), button(user, '批量删除'))
  await button(user, '批量删除').tap()
  for (const name of ['互动', '陈叔']) await row(user, name).tap()
  await button(user, '删除(2)').tap()
  await button(user, '确认').tap()
  await expect(user.getByRole('listitem')).toHaveCount(4)
  expect(await service.asked('im/Mark/V2_delete')).toEqual([{ mark_id: 'system', type: 1 }, { mark_id: '905,helpMsg' }])
})

test('a listener answers a visitor, who counts as seen from then on', async ({ open }) => {
  const listener = await open({ user: 27, path: TAB })
  await expect(view(listener, '访客')).toHaveText(/2/)
  await view(listener, '访客').tap()
  await expect(listener.getByRole('listitem')).toHaveCount(7)
  await button(listener, '已下单').tap()
  await expect(listener.getByRole('listitem')).toHaveText([/晚风/])
  await button(listener, '未回复').tap()
  await row(listener, '山茶').tap()
  await expectPage(listener, 'pages/module_utterance/chat')
  await expect(listener.getByLabel('输入消息')).toBeVisible()
  await button(listener, '返回').tap()
  await expect(view(listener, '访客')).toHaveText(/1/)
  await expect(row(listener, '山茶').getByLabel('未读')).toHaveCount(0)
})

test('older conversations and visits go on where the tab ends; who is deleted leaves no gap', async ({
  open,
  service,
}) => {
  await service.control('scene', { name: 'crowd' })
  const user = await open({ user: 15, path: TAB })
  await user.getByRole('button', { name: /查看历史消息 ?\d+/ }).tap()
  await expectPage(user, 'pages/module_utterance/history')
  await expect(title(user)).toHaveText('历史消息')
  const rows = user.locator(':not([inert] *, [aria-hidden=true] *)').getByRole('listitem')
  await expect.poll(() => rows.count()).toBeGreaterThan(10)
  // `innerText` is empty for a row that has not been drawn yet.
  const nameAt = async (place: number) => String(await rows.nth(place).locator('b').first().textContent())
  const name = await nameAt(1)
  await hold(user, rows.nth(1), button(user, '删除该聊天'))
  await button(user, '删除该聊天').tap()
  await button(user, '确认').tap()
  await expect(rows.filter({ hasText: name })).toHaveCount(0)
  const pinned = await nameAt(0)
  await hold(user, rows.first(), button(user, '置顶该聊天'))
  await button(user, '置顶该聊天').tap()
  await expect(rows.filter({ hasText: pinned })).toHaveCount(0)
  const found = new Set<string>()
  await expect(async () => {
    for (const text of await rows.locator('b:first-child').allInnerTexts()) if (text) found.add(text)
    await user.mouse.wheel(0, 600)
    await expect(user.getByText('暂无更多')).toBeInViewport({ timeout: 100 })
  }).toPass({ intervals: [50] })
  // 50 in all, without the tab's first 20 and the one that is gone.
  expect(found.size).toBe(29)
  await button(user, '返回').tap()
  await expect(rows.nth(3)).toContainText(pinned)

  await view(user, '访客').tap()
  await user.getByRole('button', { name: '查看历史访客' }).tap()
  await expect.poll(() => rows.count()).toBeGreaterThan(40)
})
