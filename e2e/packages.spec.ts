import { expect, test } from './fixture'
import { button, expectPage } from './steps'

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
  expect([(await service.ordered()).length, await service.look('people.15.coins')]).toEqual([1, 60.3])
})

test('the store leads by category to a package, page by page, and remembers where one was', async ({
  open,
  service,
}) => {
  await service.control('scene', { name: 'crowd' })
  const page = await open({ user: 15, path: 'pages/module_utterance/package?id=1&title=咨询成长' })
  await expect(page.getByRole('heading', { level: 1, name: '咨询成长' })).toBeVisible()
  await button(page, '更多').first().tap()
  await expect(page.getByRole('tab', { selected: true })).toHaveText('婚姻恋爱')

  const cards = page.getByRole('tabpanel').getByRole('button', { name: /浏览/ })
  await expect(cards).toHaveCount(10)
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(20)
  const views = await cards.nth(12).textContent()
  await cards.nth(12).tap()
  await expectPage(page, 'pages/module_utterance/package_details')
  await page.goBack()
  await expect(cards.nth(12)).not.toHaveText(views ?? '')
  expect(await service.asked('packageListV2')).toHaveLength(2)
})

test('a hot word finds packages; back leads to the words again', async ({ open, service }) => {
  const page = await open({ path: 'pages/module_utterance/search' })
  await button(page, '失眠').tap()
  await expect(page.getByText('睡个好觉·失眠调理')).toBeVisible()
  await button(page, '返回').tap()
  await expect(page.getByRole('heading', { name: '搜索历史' })).toBeVisible()
  expect(await service.asked('searchListV2')).toHaveLength(1)
})
