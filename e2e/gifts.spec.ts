import { expect, test } from './fixture'
import { button, chatOf, expectPage, held, said } from './steps'

test('who lacks coins for a gift buys them in place; then the gift stands in both chats', async ({ open, service }) => {
  const listener = await open({ user: 27, path: chatOf(27, 15) })
  const page = await open({ user: 15, path: chatOf(15, 27) })
  await button(page, '赏').tap()
  await page.getByRole('button', { name: '一罐星星' }).tap()
  await button(page, '答谢').tap()
  await button(page, '前往充值').tap()
  await page.getByLabel('输入自定义金额').fill('45')
  await page.getByLabel('输入自定义金额').blur()
  await button(page, '确认支付').tap()
  await button(page, '付款').tap()
  await expect(page.getByText('Velqa豆：145')).toBeVisible()
  expect(await service.asked('GiftsOrder/create')).toEqual([])

  await service.control('reply', { path: 'GiftsOrder/create', delay: 1000 })
  await button(page, '答谢').dblclick()
  await expect(held(page).getByText('一罐星星')).toBeVisible()
  await expect.poll(async () => (await said(page)).at(-1)).toBe('我: 送给林知夏一罐星星 x1')
  await expect.poll(async () => (await said(listener)).at(-1)).toBe('晚风: 送给林知夏一罐星星 x1')
  expect(await service.look('people.15.coins')).toBe(17)
})

test('a listener gives a coupon, and the partner takes it', async ({ open }) => {
  const page = await open({ user: 15, path: chatOf(15, 27) })
  const listener = await open({ user: 27, path: chatOf(27, 15) })
  await button(listener, '更多').tap()
  await button(listener, '赠送优惠券').tap()
  await listener.getByLabel('优惠券金额').fill('012')
  await listener.getByLabel('多少元以上可使用').fill('30')
  await listener.getByLabel('有效期').fill('100')
  await button(listener, '不限').tap()
  await button(listener, '赠送').tap()
  await expect(listener.getByText('满30元可用')).toBeVisible()
  await listener.getByText('再送一张').tap()
  await expectPage(listener, 'pages/module_utterance/zengsong_coupons')

  const card = page.getByRole('article').filter({ hasText: '满30元可用' })
  await expect(card).toContainText('¥12')
  await card.getByRole('button', { name: '领取' }).tap()
  await expect(card.getByRole('button', { name: '使用' })).toBeVisible()
})
