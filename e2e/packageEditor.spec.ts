import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, expectPage, field } from './steps'

const PRICES = 'pages/module_my/setPrice'

/** Opens the tab of packages that the listener has designed. */
const openOwn = (page: Page) => page.getByRole('tab', { name: '主题套餐' }).tap()

async function enter(page: Page, row: string, number: string) {
  await page.getByText(row).first().tap()
  await page.getByRole('alertdialog').getByRole('textbox').fill(number)
  await button(page, '确定').tap()
}

test('a package is written, closed half-way, refused, corrected through its history, accepted and bought', async ({
  open,
  service,
}) => {
  const listener = await open({ user: 27, path: PRICES })
  await openOwn(listener)
  await button(listener, '点击添加成长套餐').tap()
  await field(listener, '请输入套餐的名称').fill('一起睡个好觉')
  await enter(listener, '服务时长', '60')
  await listener.goto('about:blank')
  await listener.goto(`${service.url}/#/${PRICES}`)
  await openOwn(listener)
  await button(listener, '点击添加成长套餐').tap()
  await expect(field(listener, '请输入套餐的名称')).toHaveValue('一起睡个好觉')
  await field(listener, '请输入套餐简介').fill('睡前聊一聊，慢慢把心放下来。')
  await enter(listener, '套餐价格', '59')
  await expect(listener.getByText('套餐价格设定不能低于1元/分钟！')).toBeVisible()
  await listener.getByRole('alertdialog').getByRole('textbox').fill('90')
  await button(listener, '确定').tap()
  await enter(listener, '起购次数', '1')
  await listener.getByText('套餐分类').first().tap()
  await button(listener, '情绪压力').tap()
  await button(listener, '确定').tap()
  await button(listener, '保存').dblclick()
  await expectPage(listener, PRICES)

  await service.control('review', { kind: 'package', id: 27, result: 2, msg: '简介请写得更具体' })
  await listener.reload()
  await openOwn(listener)
  await listener.getByText('一起睡个好觉').tap()
  await button(listener, '历史').tap()
  await listener.getByText('提交日期').tap()
  await expect(listener.getByText('简介请写得更具体')).toBeVisible()
  await field(listener, '请输入套餐简介').fill('每周三次，睡前半小时。')
  await button(listener, '保存并提交').tap()
  await expectPage(listener, PRICES)
  await expect(listener.getByText('审核中')).toBeVisible()

  await service.control('review', { kind: 'package', id: 27, result: 1 })
  const goods = Object.values<{ id: number; name: string }>(await service.look('goods'))
  const sold = goods.filter(({ name }) => name === '一起睡个好觉')
  expect(sold).toHaveLength(1)
  const visitor = await open({ user: 15, path: `pages/module_utterance/package_details?id=${sold[0].id}` })
  await expect(visitor.getByText('每周三次，睡前半小时。')).toBeVisible()
  await button(visitor, '去支付').tap()
  await visitor.getByText('Velqa豆').tap()
  await button(visitor, '立即下单').dblclick()
  await expect(visitor.getByText('支付成功!')).toBeVisible()
  expect([(await service.ordered()).length, await service.look('people.15.coins')]).toEqual([1, 24.06])
})
