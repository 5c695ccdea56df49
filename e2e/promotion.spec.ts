import { expect, test } from './fixture'
import { button, expectPage } from './steps'

test('two taps with too few coins lead to the recharge; then one promotion is paid, and its listener comes first', async ({
  open,
  service,
}) => {
  const listener = await open({ user: 2002, path: 'pages/module_my/promotionservices' })
  await button(listener, '立即购买').first().tap()
  await button(listener, '15天').tap()
  await listener.getByRole('radiogroup', { name: '选择支付方式' }).getByText('Velqa豆支付').tap()
  await button(listener, '立即支付').dblclick()
  await expectPage(listener, 'pages/module_my/skype')

  await listener.getByLabel('输入自定义金额').fill('400')
  await listener.getByLabel('输入自定义金额').blur()
  await button(listener, '确认支付').tap()
  await button(listener, '付款').tap()
  await expectPage(listener, 'pages/module_my/wallet')
  await listener.evaluate(() => velqa.pages.back(2))
  await expect(listener.getByText('剩余：￥400')).toBeVisible()
  await button(listener, '立即支付').dblclick()
  await expect(listener.getByText('支付成功')).toBeVisible()
  await button(listener, '完成').tap()
  await expect(listener.getByText('已申请', { exact: true })).toBeVisible()

  const orders = Object.values<{ by: number; kind: number }>(await service.look('orders'))
  const promotions = orders.filter(({ by, kind }) => by === 2002 && kind === 8)
  expect([promotions.length, await service.look('people.2002.coins')]).toEqual([1, 1])

  await service.control('review', { kind: 'promotion', id: 2002, result: 1 })
  const visitor = await open({ user: 15, path: 'pages/utterance/utterance' })
  await expect(visitor.getByRole('article').first()).toHaveAccessibleName('周予安')
})

test('in a browser one pays at Alipay, and comes back to the packages with what the service says', async ({ open }) => {
  const listener = await open({ user: 2002, as: 'web', path: 'pages/module_my/promotionSketch?id=2' })
  await button(listener, '立即购买').tap()
  await listener.getByRole('radiogroup', { name: '选择支付方式' }).getByText('支付宝支付').tap()
  await button(listener, '立即支付').tap()
  await button(listener, '付款').click()
  await expect(listener.getByText('支付成功')).toBeVisible()
  await expectPage(listener, 'pages/module_my/promotionservices')
  await button(listener, '完成').tap()
  await expect(listener.getByText('已申请', { exact: true })).toBeVisible()
})
