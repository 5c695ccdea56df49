import { expect, test } from './fixture'
import { button, expectPage, field, lookAway, push } from './steps'

test('an invoice: from the orders to “申请中”, with a way out to another app for the tax number', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: 'pages/module_my/order' })
  await button(page, '开发票').tap()
  await expect(page.getByText('共2张')).toBeVisible()
  await button(page, '开发票').tap()
  await page.getByRole('button', { name: /七天睡个好觉/ }).tap()
  await page.getByRole('button', { name: /情绪压力自评/ }).tap()
  await expect(page.getByText('118.90')).toBeVisible()
  await button(page, '下一步').tap()

  const name = field(page, '请输入公司名称')
  await expect(name).toHaveValue('杭州晚风文化创意有限公司')
  await name.fill('晚风心理咨询有限公司')
  await lookAway(page)
  await field(page, '请输入识别号').fill('91330106MA2XK7Q99X')
  await page.reload()
  await expect(name).toHaveValue('晚风心理咨询有限公司')
  await button(page, '提交').tap()
  await expect(page.getByText('请输入接收发票电子邮箱')).toBeVisible()
  await field(page, '请输入接收发票到电子邮箱').fill('wanfeng@example.com')

  // Only the answer is lost.
  await service.control('reply', { path: 'Invoice/create', cut: true, acts: true })
  await button(page, '提交').dblclick()
  await expect(page.getByText('你申请的电子发票已提交成功')).toBeVisible()
  await expectPage(page, 'pages/module_my/invoiceorderlist')
  await expect(page.getByText('已选0项')).toBeVisible()
  await expect(page.getByRole('button', { name: /七天睡个好觉/ })).toHaveCount(0)
  await page.goBack()
  await page.getByRole('tab', { name: '申请中发票' }).tap()
  const invoice = page.getByRole('article').filter({ hasText: '晚风心理咨询有限公司' })
  await expect(invoice).toContainText('118.90')
  await expect(invoice).toContainText('申请中')
  expect(await service.asked('Invoice/create')).toMatchObject([{ taxpayer: '91330106MA2XK7Q99X', type: 0 }])
})

test('a title is added, picked for an invoice, and deleted', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/module_my/invoicecreate' })
  await button(page, '选择发票抬头').tap()
  await button(page, '添加常用发票抬头').tap()
  await field(page, '请输入公司名称').fill('小岛"读书"会')
  await field(page, '请输入识别号').fill('91310104MA1FR8K000')
  await button(page, '添加').tap()
  await page.getByRole('button', { name: /^小岛"读书"会/ }).dblclick()
  await expect(field(page, '请输入公司名称')).toHaveValue('小岛"读书"会')

  await button(page, '选择发票抬头').tap()
  await button(page, '编辑小岛"读书"会').tap()
  await button(page, '删除抬头').tap()
  await button(page, '确定').tap()
  await expectPage(page, 'pages/module_my/invoicehead')
  await expect(button(page, '编辑小岛"读书"会')).toHaveCount(0)
})

test('a coupon leads to its listener’s services, or to the form that asks for somebody', async ({ open }) => {
  const page = await open({ user: 1002 })
  await push(page, 'pages/module_my/coupons')
  const ticket = (name: string) => page.getByRole('article').filter({ hasText: name })
  await ticket('沈静老师赠送').getByRole('button').tap()
  await expectPage(page, 'pages/module_utterance/chat')
  await expect(page.getByRole('dialog')).toContainText('语音通话')
  await page.evaluate(() => velqa.pages.back())
  await ticket('免费倾诉咨询券').getByRole('button').tap()
  await expectPage(page, 'pages/module_home/matching/releaseOrder')
})
