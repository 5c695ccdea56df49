import { expect, test } from './fixture'
import { button, chatOf, push } from './steps'

const CALL = 'pages/module_utterance/payService?service_id=2702&fid=27&mark_id=903&money=60&chat_id=90341'

test('coins are paid once, whatever is tapped and although the answer is lost; the chat shows it to both', async ({
  open,
  service,
}) => {
  const listener = await open({ user: 27, path: chatOf(27, 15) })
  const page = await open({ user: 15, path: CALL })
  await service.control('reply', { path: 'payment/Balance/pay', cut: true, acts: true })
  await page.getByText('Velqa豆支付').tap()
  await button(page, '确认支付').dblclick()
  await expect(page.getByText('支付成功')).toBeVisible()
  await button(page, '完成').tap()

  for (const side of [page, listener]) await expect(side.getByText('已支付').last()).toBeVisible()
  expect([(await service.ordered()).length, await service.look('people.15.coins')]).toEqual([1, 60.01])
})

test('cancelled at WeChat and paid all the same: the late notice reaches the open result', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: CALL })
  await button(page, '确认支付').tap()
  await expect(page.getByText('￥39.99')).toBeVisible()
  await button(page, '取消').tap()
  await expect(page.getByText('未完成支付')).toBeVisible()
  const [order_sn] = await service.ordered()
  await service.control('settle', { order_sn, result: 'paid' })
  await expect(page.getByText('支付成功')).toBeVisible()
})

test('what was paid unheard is told at the next start, although nothing more can be offered', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: CALL })
  await service.control('reply', { path: 'payment/Balance/pay', cut: true, acts: true })
  await service.control('reply', { path: 'order/Orders/getDetails', cut: true, times: 0 })
  await page.getByText('Velqa豆支付').tap()
  await button(page, '确认支付').tap()
  await expect(page.getByText('正在确认支付结果')).toBeVisible()
  await service.control('reply', { clear: true })
  await service.control('reply', { path: 'order/Order/getOrderConfirm', code: 0, msg: '优惠券已使用', times: 0 })
  await page.reload()
  await expect(page.getByText('支付成功')).toBeVisible()
})

for (const method of ['微信支付', '支付宝支付'])
  test(`a phone’s browser leaves for ${method} and comes back to the chat, with what the service says`, async ({
    open,
    service,
  }) => {
    const page = await open({ user: 15, as: 'web', path: CALL })
    await page.clock.install()
    await page.getByRole('radiogroup').getByText(method).tap()
    await button(page, '确认支付').tap()
    // Left without paying, the sheet asks for as long as a payment may take, and the next tap pays the same order.
    await page.getByRole('link', { name: '取消' }).click()
    await expect(page.getByText('正在确认支付结果')).toBeVisible()
    await page.clock.fastForward(3000)
    await expect(page.getByText('未完成支付')).toBeVisible()
    await page.getByRole('radiogroup').getByText(method).tap()
    await button(page, '确认支付').tap()
    await button(page, '付款').click()

    await expect(page.getByText('支付成功')).toBeVisible()
    await expect(page).toHaveURL(/module_utterance\/chat/)
    await expect(page.getByText('已支付').last()).toBeVisible()
    expect(await service.ordered()).toHaveLength(1)
    // A back closes the box for the call that was paid, then the chat. The provider's page is not met again.
    await expect(button(page, '拨打')).toBeVisible()
    await page.goBack()
    await expect(button(page, '拨打')).toHaveCount(0)
    await page.reload()
    await expect(page.getByText('已支付').last()).toBeVisible()
    await expect(button(page, '拨打')).toHaveCount(0)
    await page.goBack()
    await expect(page).toHaveURL(/recommended$/)
  })

test('on a desktop somebody scans a code; the notice of their payment reaches the sheet', async ({ open }) => {
  const page = await open({ user: 15, as: 'web', path: CALL })
  await page.evaluate(() => velqa.device({ desktop: true }))
  const prepared = page.waitForResponse(/wechatScan/)
  await button(page, '确认支付').click()
  await expect(page.getByRole('img', { name: '付款二维码' })).toBeVisible()
  const phone = await page.context().newPage()
  await phone.goto((await (await prepared).json()).data.wechatScan.code_url)
  await button(phone, '付款失败').click()
  await expect(page.getByText('支付失败!')).toBeVisible()
  await button(phone, '付款').click()
  await expect(phone.getByText('已付款')).toBeVisible()
  await expect(page.getByText('支付成功')).toBeVisible()
})

test('inside WeChat, which first has to say who pays, a cancelled payment and one that is made lead back to the chat', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await page.evaluate(() => velqa.device({ insideWechat: true }))
  for (const choice of ['取消', '付款']) {
    await push(page, CALL)
    await expect(page.getByRole('radiogroup').getByText('微信支付')).toBeVisible()
    await expect(page.getByText('支付宝支付')).toHaveCount(0)
    await button(page, '确认支付').tap()
    await page.getByRole('link', { name: '晚风' }).click()
    await expect(page.getByText('￥39.99')).toBeVisible()
    await button(page, choice).tap()
    await expect(page.getByText(choice === '取消' ? '取消支付' : '支付成功!')).toBeVisible()
    await expect(page).toHaveURL(/module_utterance\/chat/)
    // Somebody whom this browser does not know yet.
    await page.evaluate(() => delete velqa.storage.pay_openid)
  }
  await expect(page.getByText('已支付').last()).toBeVisible()
  const [order_id, ...others] = await service.ordered()
  expect([await service.asked('exitPay'), others]).toEqual([[{ order_id }], []])
})
