import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, expectPage, lookAway, push } from './steps'

const row = (page: Page, name: string) => page.getByRole('button', { name })
const price = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true })

test('a listener raises the price of a minute; visitors see and pay it once it is accepted', async ({
  open,
  service,
}) => {
  const user = await open({ user: 15, path: 'pages/module_my/personal?id=27&auth=1' })
  const seen = async () => {
    await user.reload()
    return user
      .getByText(/^￥?[\d.]+\/分钟$/)
      .first()
      .innerText()
  }
  const before = await seen()

  const listener = await open({ user: 27, path: 'pages/my/my' })
  await row(listener, '倾听师设置').tap()
  await row(listener, '按分钟通话').tap()
  await button(listener, '编辑').tap()
  await price(listener, '价格').fill('3.55')
  await button(listener, '提交').tap()
  await expect(listener.getByText('价格只能设置1位小数')).toBeVisible()
  await price(listener, '价格').fill('3.5')
  await lookAway(listener)
  await button(listener, '提交').dblclick()
  await expectPage(listener, 'pages/module_my/listenersetup')
  await expect(row(listener, '按分钟通话')).toContainText('3.5元/分钟')
  expect(await service.asked('setCallPrice')).toHaveLength(2)
  expect(await seen()).toBe(before)

  await service.control('review', { kind: 'price', id: 27, result: 1 })
  await expect.poll(seen).toBe(before.replace('2', '3.5'))
})

test('a switch that is refused goes back and leaves the typed prices; both ways lead to one price', async ({
  open,
  service,
}) => {
  const page = await open({ user: 27, path: 'pages/module_my/setPrice' })
  await page.getByRole('tab', { name: '固定套餐' }).tap()
  const calls = page.getByRole('switch', { name: '语音套餐' })
  await price(page, '一周文字套餐价格').fill('49')
  // Whoever writes while the page still turns sees all of it.
  await expect(page.getByText('一周文字套餐')).toBeInViewport({ ratio: 1 })
  // The keyboard's own button only puts it away.
  await price(page, '一周文字套餐价格').press('Enter')
  await calls.tap()
  await expect(page.getByText('一周文字套餐不能低于50元')).toBeVisible()
  await expect(calls).toBeChecked()
  await lookAway(page)
  await expect(price(page, '一周文字套餐价格')).toHaveValue('49')
  await price(page, '一周文字套餐价格').fill('90')
  await page.getByRole('switch', { name: '视频套餐' }).tap()
  await expect(price(page, '120分钟视频套餐价格')).toBeVisible()
  await expect(page.getByText('（审核中）')).toHaveCount(1)
  expect(await service.asked('setPackageSaveV2')).toHaveLength(2)

  await push(page, 'pages/module_my/services')
  await page.getByRole('button', { name: /^价格/ }).first().tap()
  await price(page, '价格').fill('9.29')
  await expect(page.getByText('含税价：￥9.90元')).toBeVisible()
  await button(page, '修改').tap()
  await service.control('reply', { path: 'submitServices', cut: true })
  await button(page, '保存').tap()
  await expect(page.getByText('网络没有响应，请检查后再试')).toBeVisible()
  await button(page, '保存').tap()
  await expect(page.getByText('(审核中)').first()).toBeVisible()
  await page.goBack()
  await page.getByRole('tab', { name: '单次服务' }).tap()
  await expect(price(page, '图文15分钟价格')).toHaveValue('9.29')
})
