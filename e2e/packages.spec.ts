import { expect, test } from './fixture'
import { button } from './steps'

test('a package is bought on its page, in its least number of units and with the better coupon, once', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: 'pages/module_utterance/package_details?id=2705' })
  await expect(page.getByText('共：90分钟')).toBeVisible()
  await button(page, '收藏').tap()
  await expect(button(page, '收藏')).toHaveAttribute('aria-pressed', 'true')

  await button(page, '去支付').tap()
  await expect(page.getByText('用券优惠20元')).toBeVisible()
  await page.getByText('Velqa豆').tap()
  await button(page, '立即下单').dblclick()
  await expect(page.getByText('支付成功!')).toBeVisible()
  const { value: world } = await service.control('world')
  expect([Object.keys(world.orders).length, world.book.length, world.people[15].coins]).toEqual([1, 1, 60.3])
})
