import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, chatOf, choosePicture, expectPage, field, row, tapTwice, title } from './steps'

const said = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text }).getByRole('checkbox')

test('whoever is treated badly proves it with messages and a picture, loses no word to a refusal, and learns what came of it', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await button(page, '举报').click()
  await expect(page.getByText('林知夏（编号：800027）')).toBeVisible()

  await page.getByRole('button', { name: '举报问题' }).click()
  await page.getByText('辱骂、攻击或歧视').click()
  await button(page, '确定').click()
  await field(page, '请描述举报问题').fill('说好的不再联系，还一直发消息')
  await field(page, '请输入联系方式').fill('10015')

  await page.getByRole('button', { name: '聊天证据' }).click()
  await expect(title(page)).toHaveText('林知夏咨询室-Velqa')
  await page.reload()
  await said(page, '晚一点也行').check()
  // The first evening stands two pages further up.
  const log = page.getByRole('log').last()
  await expect(async () => {
    await log.evaluate((list) => list.parentElement?.scrollTo({ top: 0 }))
    await expect(log.getByText('我不知道从哪里说起')).toBeVisible({ timeout: 300 })
  }).toPass()
  await said(page, '我不知道从哪里说起').check()
  await expect(page.getByText('（已选：2）')).toBeVisible()
  await button(page, '确定').click()
  await expect(page.getByText('已添加2条聊天证据')).toBeVisible()
  await page.getByText('授权平台查看').click()

  await choosePicture(page, button(page, '添加图片'))
  await service.control('reply', { path: 'Report/create', code: 0, msg: '系统繁忙，请稍后再试' })
  await button(page, '提交').click()
  await expect(page.getByText('系统繁忙，请稍后再试')).toBeVisible()
  await page.reload()
  await expect(field(page, '请描述举报问题')).toHaveValue('说好的不再联系，还一直发消息')
  await expect(field(page, '请输入联系方式')).toHaveValue('10015')
  await expect(page.getByText('已添加2条聊天证据')).toBeVisible()
  await expect(page.getByText('（1/4）')).toBeVisible()

  await tapTwice(button(page, '提交'))
  await expect(page.getByText('提交成功，我们将尽快受理')).toBeVisible()
  await button(page, '拉黑用户').click()
  await expect(button(page, '已拉黑')).toBeVisible()
  const [, report] = await service.asked('Report/create')
  const reports = await service.look('reports')
  expect(reports.at(-1)).toMatchObject({ by: 15, reported_uid: 27, chat_ids: report.chat_ids, images: report.images })
  expect(report.chat_ids.split(',')).toHaveLength(2)

  await service.control('review', {
    kind: 'report',
    id: reports.at(-1).order_id,
    result: 1,
    msg: '已警告对方并限制其发言',
  })
  await page.evaluate(() => velqa.pages.switchTab('pages/recommended/recommended'))
  await row(page, '系统通知').click()
  await page.getByText('举报处理结果').click()
  await expectPage(page, 'pages/module_my/reportingCenter/myReportDetails')
  await expect(page.getByText('平台回复：已警告对方并限制其发言')).toBeVisible()
  await expect(button(page, '撤回')).toBeHidden()
})
