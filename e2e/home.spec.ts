import { expect, test } from './fixture'
import { button, expectPage, tab, write } from './steps'

test('a visitor finds somebody on the first screen; what lies below is asked for afterwards', async ({
  open,
  service,
}) => {
  const page = await open({ path: 'pages/home/home' })
  await expect(page.getByRole('article').first().getByRole('button', { name: '立即私聊' })).toBeInViewport()
  await expect(page.getByRole('heading', { name: '心声问答' })).toBeAttached()
  const { requests } = await service.control('requests')
  const paths = requests.map(({ path }: { path: string }) => path.replace('/api/v1/', ''))
  expect(paths.indexOf('user/User/getIndexConsultantListV3')).toBeLessThan(paths.indexOf('helps/Help/index'))
})

test('who comes back to the tab finds their place; who signs out sees the page of users', async ({ open }) => {
  const page = await open({ user: 27, path: 'pages/home/home' })
  await button(page, '解锁推荐用户').tap()
  await expectPage(page, 'pages/utterance/utterance')
  await tab(page, '首页').tap()

  const post = page.getByText('窗外的天快亮了')
  await post.scrollIntoViewIfNeeded()
  const place = await post.boundingBox()
  await tab(page, '消息').tap()
  await tab(page, '首页').tap()
  await expect(post).toBeInViewport()
  expect((await post.boundingBox())?.y).toBeCloseTo(place?.y ?? 0, -1)

  await page.evaluate(() => velqa.user.setUserInfoStorage(false))
  await expect(page.getByRole('heading', { name: '热心倾听师' })).toBeAttached()
})

test('nothing of a tab stays in sight on the next one', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/my/my' })
  await tab(page, '首页').tap()
  const hint = page.getByRole('button', { name: '搜索' }).locator('span').first()
  await expect(hint).toBeVisible()
  await tab(page, '我的').tap()
  await expectPage(page, 'pages/my/my')
  await expect(hint).toBeHidden({ timeout: 300 })
})

test('a listener unlocks the help list, writes to somebody and finds them marked', async ({ open }) => {
  const page = await open({ user: 27, path: 'pages/utterance/utterance' })
  await button(page, '30Velqa豆解锁').tap()
  await expectPage(page, 'pages/module_utterance/paymentV')
  await button(page, '确认支付').tap()
  await button(page, '付款').tap()
  await expectPage(page, 'pages/utterance/utterance')
  await expect(button(page, '30Velqa豆解锁')).toHaveCount(0)

  await page.getByRole('button', { name: /晚风/ }).tap()
  await write(page, '你好，我在。')
  await expect(page.getByRole('log').getByText('你好，我在。')).toBeVisible()
  await button(page, '返回').tap()
  await expect(page.getByRole('button', { name: /晚风/ }).getByRole('img', { name: '已联系' })).toBeVisible()
})
