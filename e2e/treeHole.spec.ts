import { expect, test } from './fixture'
import { button, expectPage, field } from './steps'

test('who posts without a name stays unknown, also while answering; three people talk', async ({ open, service }) => {
  const author = await open({ user: 15, as: 'web', path: 'pages/module_mind/release' })
  await field(author, '请输入树洞信息').fill('今天第一次一个人看完一场电影。')
  await author.reload()
  await expect(field(author, '请输入树洞信息')).toHaveValue('今天第一次一个人看完一场电影。')
  await button(author, '匿名').click()
  await service.control('reply', { path: 'Help/create', code: 0, msg: '系统繁忙，请稍后再试' })
  await button(author, '发布').click()
  await expect(author.getByText('系统繁忙，请稍后再试')).toBeVisible()
  await button(author, '发布').dblclick()
  await expectPage(author, 'pages/mind/mind')
  await expect(author.getByText('今天第一次一个人看完一场电影。')).toHaveCount(1)

  const listener = await open({ user: 27, path: 'pages/mind/mind' })
  await listener.getByText('今天第一次一个人看完一场电影。').tap()
  await field(listener, '请输入要回答的内容哦').fill('散场的时候，灯亮得慢一点就好了。')
  await button(listener, '发布').tap()
  await expect(listener.getByText('回答(1)')).toBeVisible()
  await expect(button(listener, '找TA聊聊')).toHaveCount(0)

  await author.getByText('今天第一次一个人看完一场电影。').click()
  await author.getByRole('article').getByRole('button', { name: '回复' }).first().click()
  await field(author, '回复@林知夏：').fill('是的，我坐到了最后。')
  await button(author, '发布').click()
  await button(author, '采纳').click()
  await expect(author.getByText('已采纳解答')).toBeVisible()
})

test('a post that could not be deleted is still there', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/module_my/myhelp' })
  await expect(page.getByText('分手第十六天')).toBeVisible()
  await page.evaluate(() => velqa.device({ network: 'none' }))
  await button(page, '删除').dispatchEvent('click')
  await page.evaluate(() => velqa.device({ network: 'wifi' }))
  await expect(page.getByText('分手第十六天')).toBeVisible()
})
