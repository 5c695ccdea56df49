import { expect, test } from './fixture'
import { button, lookAway } from './steps'

test('coins that Apple has sold come when the service takes them, once', async ({ open, service }) => {
  const page = await open({ user: 15, as: 'ios', path: 'pages/module_my/skype' })
  await service.control('reply', { path: 'payment/Apple/recharge', code: 0, msg: '系统繁忙' })
  await button(page, '确认支付').tap()
  await button(page, '购买').tap()
  await expect(page.getByText('请不要重复购买')).toBeVisible()
  const coins = () => service.look('people.15.coins')
  expect(await coins()).toBe(100)

  for (const _ of ['once', 'again']) await lookAway(page)
  await expect.poll(coins).toBe(205)
  await page.reload()
  await page.getByText('明细').tap()
  await expect(page.getByText('+105')).toHaveCount(1)
})

test('who leaves a browser for WeChat and gives up there finds the amount that they had chosen', async ({ open }) => {
  const page = await open({ user: 15, as: 'web', path: 'pages/module_my/skype' })
  await button(page, '30').tap()
  await button(page, '确认支付').tap()
  await page.getByRole('link', { name: '取消' }).click()
  await expect(page.getByText('未完成支付')).toBeVisible()
  await expect(button(page, '30')).toHaveAttribute('aria-pressed', 'true')
})

test('an own amount is paid at WeChat and stands in the records', async ({ open, service }) => {
  const page = await open({ user: 15, path: 'pages/module_my/skype' })
  await page.getByLabel('输入自定义金额').fill('45')
  await button(page, '确认支付').dblclick()
  await expect(page.getByText('￥45.00')).toBeVisible()
  await button(page, '付款').tap()
  await page.waitForFunction(() => velqa.pages.top?.path === 'pages/module_my/wallet')
  expect([(await service.ordered()).length, await service.look('people.15.coins')]).toEqual([1, 145])
})
