import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, expectPage, field, push, title } from './steps'

/** The first two wait for their payment; the first has a coupon. */
const [UNPAID, ENDING, RUNNING] = ['8202600160', '8202600159', '8202600158']
const ORDERS = 'pages/module_my/order'
const card = (page: Page, place: number) => page.getByRole('article').nth(place)
const press = (page: Page, place: number, name: string) => card(page, place).getByRole('button', { name }).tap()

test('an order whose time runs out closes alone, while another is being paid', async ({ open, service }) => {
  const page = await open({ user: 15 })
  await page.clock.install()
  await push(page, ORDERS)
  await press(page, 0, '立即支付')
  await expect(page.getByRole('dialog')).toContainText(UNPAID)
  await page.clock.fastForward(200_000)
  await expect(card(page, 1)).toContainText('交易关闭')
  await expect(card(page, 0)).toContainText('待付款')
  expect(await service.asked('order/Order/cancel')).toEqual([{ order_id: ENDING, is_user_cancel: 0 }])

  // Its own time runs out under the sheet: whether it can still be paid is for the service to say.
  await page.clock.fastForward(1_700_000)
  await page.getByRole('radiogroup').getByText('Velqa豆支付').tap()
  await button(page, '确认支付').tap()
  await page.clock.runFor(3000)
  await expect(page.getByText('支付成功')).toBeVisible()
  expect(await service.asked('payment/Balance/pay')).toEqual([{ order_sn: UNPAID }])
  expect((await service.asked('order/Order/cancel')).length).toBe(1)
  await expect(card(page, 0)).toContainText('服务中')
})

test('somebody pays an order, completes another, evaluates it, and asks for the money of a third', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: ORDERS })
  await press(page, 0, '立即支付')
  await page.getByRole('radiogroup').getByText('Velqa豆支付').tap()
  await button(page, '确认支付').tap()
  await page.getByRole('button', { name: '完成', exact: true }).tap()
  await expectPage(page, 'pages/module_utterance/chat')
  await page.goBack()
  await expectPage(page, ORDERS)

  await press(page, 2, '确认完成')
  await button(page, '确定').tap()
  await expect(card(page, 2)).toContainText('交易完成')
  await press(page, 2, '评价')
  await button(page, '提交').tap()
  await expect(page.getByText('详细描述不能为空')).toBeVisible()
  await page.getByText('满意', { exact: true }).tap()
  await field(page, '具体情况可详细描述').fill('她一直在听。')
  await page.getByText('匿名评价').tap()
  await button(page, '提交').tap()
  await expectPage(page, ORDERS)
  await expect(card(page, 2).getByRole('button', { name: '评价' })).toHaveCount(0)
  expect(await service.asked('Evaluate/create')).toMatchObject([{ order_id: RUNNING, type: '2', cacsi: '3' }])

  await press(page, 0, '申请退款')
  await field(page, '请输入联系方式').fill('13800000015')
  await field(page, '请输入退款原因').fill('点错了')
  await page.getByRole('button', { name: '申请退款' }).tap()
  await expect(title(page)).toHaveText('退款详情')
  await page.goBack()
  await expect(card(page, 0)).toContainText('退款中')
  await expect(card(page, 0).getByRole('button', { name: '退款详细' })).toBeVisible()
})

test('who has not paid finds the order in the list, and pays it there', async ({ open, service }) => {
  const page = await open({ user: 15, path: 'pages/module_utterance/payService?service_id=2702&fid=27&mark_id=903' })
  await button(page, '确认支付').tap()
  await button(page, '取消').tap()
  await button(page, '我知道了').tap()
  await expectPage(page, ORDERS)
  const [order_sn] = await service.ordered()
  await press(page, 0, '立即支付')
  await expect(page.getByRole('dialog')).toContainText(order_sn)
  await button(page, '确认支付').tap()
  await button(page, '付款').tap()
  await expect(page.getByText('支付成功')).toBeVisible()
  expect(await service.ordered()).toEqual([order_sn])
})

test('what the search closes is closed in the list beneath', async ({ open }) => {
  const page = await open({ user: 15, path: ORDERS })
  await expect(card(page, 0)).toContainText('待付款')
  await button(page, '搜索订单').tap()
  await field(page, '输入搜索倾听者/订单号').fill(UNPAID)
  await button(page, '搜索').tap()
  const found = page.locator('article:not([inert] *, [aria-hidden=true] *)')
  await expect(found).toHaveCount(1)
  await found.getByRole('button', { name: '取消' }).tap()
  await expect(found).toContainText('交易关闭')
  await page.goBack()
  await expect(found.first()).toContainText('交易关闭')
})

test('paid on WeChat’s page, an order shows its details and the way into the chat; inside WeChat the chat itself opens', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, as: 'web', path: ORDERS })
  await press(page, 0, '立即支付')
  await button(page, '确认支付').tap()
  await page.getByRole('button', { name: '付款', exact: true }).click()
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(title(page)).toHaveText('订单详情')
  await button(page, '完成').tap()
  await expectPage(page, 'pages/module_utterance/chat')

  await service.control('scene')
  const wechat = await open({ user: 15, as: 'web', path: ORDERS })
  await wechat.evaluate(() => velqa.device({ insideWechat: true }))
  for (const choice of ['取消', '付款']) {
    await press(wechat, 0, '立即支付')
    await button(wechat, '确认支付').tap()
    await wechat.getByRole('link', { name: '晚风' }).click()
    await expect(wechat.getByText('￥40.00')).toBeVisible()
    await button(wechat, choice).last().tap()
    if (choice === '付款') break
    await expectPage(wechat, ORDERS)
    await wechat.evaluate(() => delete velqa.storage.pay_openid)
  }
  await expectPage(wechat, 'pages/module_utterance/chat')
  expect(await service.look(`orders.${UNPAID}.pay_status`)).toBe(1)
})
