import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, chatOf, expectPage, lookAway, messages, push } from './steps'

/** From the card in the chat to the payment and back. */
async function payCard(page: Page, title: string) {
  await messages(page).filter({ hasText: title }).last().getByText('待支付').tap()
  await button(page, '确定').tap()
  await page.getByText('Velqa豆支付').tap()
  await button(page, '确认支付').dblclick()
  await button(page, '完成').tap()
  await expectPage(page, 'pages/module_utterance/chat')
}

test('a listener sends an order card, the partner pays it with coins by a double tap, and both see it paid', async ({
  open,
  service,
}) => {
  test.setTimeout(60_000)
  const listener = await open({ user: 27, path: chatOf(27, 15) })
  const user = await open({ user: 15, path: chatOf(15, 27) })
  await expect.poll(service.connections).toHaveLength(2)
  await button(listener, '更多').tap()
  await button(listener, '推送订单').tap()
  await button(listener, '确认发送').tap()
  await expect(messages(user).last()).toContainText('文字倾诉15分钟')

  await payCard(user, '文字倾诉15分钟')
  for (const side of [user, listener]) await expect(messages(side).last()).toContainText('已支付')
  await expect(user.getByText(/文字订单将于 .+ 结束/)).toBeVisible()
  expect([(await service.ordered()).length, await service.look('people.15.coins')]).toEqual([1, 75])
})

test('where prices are hidden from now on, an open chat sells nothing more, but its card can be paid', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: chatOf(15, 27) })
  await button(page, '更多').tap()
  await expect(button(page, '视频服务')).toBeVisible()
  await service.control('switches', { hide_payment_ios: 1 })
  await lookAway(page)
  await expect(button(page, '视频服务')).toHaveCount(0)
  await expect(button(page, '照片')).toBeVisible()
  await payCard(page, '语音通话 30分钟')
  await expect(messages(page).filter({ hasText: '语音通话 30分钟' }).last()).toContainText('已支付')
})

test('a coupon leads to what it is for; who leaves the chat then is asked to stay, once', async ({ open }) => {
  const page = await open({ user: 15 })
  await push(page, chatOf(15, 27))
  await button(page, '领取').tap()
  await button(page, '使用').tap()
  await expect(page.getByRole('button', { name: '语音通话 15分钟' })).toHaveAttribute('aria-pressed', 'true')
  await page.goBack()
  // The gift counts from 50 yuan on. For a quarter of an hour there is another one.
  await expect(page.getByText('您有5元优惠券')).toBeVisible()
  await page.goBack()
  await expectPage(page, 'pages/home/home')
})
