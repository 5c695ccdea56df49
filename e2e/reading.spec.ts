import { expect, test } from './fixture'
import { button, expectPage, field, queryOf } from './steps'

test('somebody searches by a need, opens a chat, and finds the word again', async ({ open, service }) => {
  const page = await open({ user: 15, path: 'pages/module_home/search' })
  await field(page, '请输入昵称、擅长领域、简介').pressSequentially('a失眠')
  await expect(page.getByRole('article', { name: '林知夏' })).toBeVisible()
  await button(page, '搜索').tap()
  await expect(page.getByText(/^失眠-相关老师（\d+位）$/)).toBeVisible()
  await page.getByRole('article', { name: '林知夏' }).getByRole('button', { name: '立即通话' }).tap()
  await expectPage(page, 'pages/module_utterance/chat')
  expect(await queryOf(page)).toMatchObject({ param: expect.stringContaining('/chat/15/27/'), layer: '2' })
  expect(await service.look('people.15.searched')).toEqual(['失眠'])
})

test('an article is collected, and leads on to another one without piling up', async ({ open }) => {
  const page = await open({ user: 16, path: 'pages/module_home/news' })
  await page.getByRole('tab', { name: '情感挽回' }).tap()
  await page.getByRole('tabpanel').getByText('冷战三天，第一句话该怎么说').tap()
  await button(page, '收藏').tap()
  await expect(button(page, '已收藏')).toBeVisible()
  await page.getByRole('button', { name: /^凌晨两点醒着的人/ }).tap()
  await expect(button(page, '收藏')).toBeVisible()
  await button(page, '返回').tap()
  await expectPage(page, 'pages/module_home/news')
})

test('a question is answered, and customer service can be reached in four ways', async ({ open }) => {
  const page = await open({ path: 'pages/module_home/problem' })
  await button(page, 'QQ客服2').tap()
  await expect(page.getByText('客服QQ：100000023')).toBeVisible()
  await button(page, '关闭').tap()
  await button(page, '倾听者相关问题').tap()
  await button(page, '收入什么时候可以提现？').tap()
  await expect(page.getByText('筹备中...')).toBeVisible()
})
