import { expect, test } from './fixture'
import { allowMicrophone, button, expectPage, held, speak } from './steps'

const SLEEP = 'pages/module_home/exam/details?id=3'

test('a paid test: two taps pay it once; closed at the third question it goes on there, is handed in and evaluated by voice', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: SLEEP })
  await button(page, '立即测试').dblclick()
  await page.getByText('Velqa豆支付').tap()
  await button(page, '确认支付').dblclick()
  await expect(page.getByRole('heading', { name: '躺下以后，你通常多久能睡着？' })).toBeVisible()
  expect([(await service.ordered()).length, await service.look('people.15.coins')]).toEqual([1, 90.1])

  await page.getByText('更久').tap()
  await button(page, '下一题').tap()
  await expect(page.getByText('2/8题')).toBeVisible()
  await button(page, '下一题').tap()
  await page.getByText('经常').tap()
  await page.reload()
  await expect(page.getByText('3/8题')).toBeVisible()
  await expect(page.getByRole('radio', { name: '经常' })).toBeChecked()

  for (let place = 4; place <= 8; place++) {
    await button(page, '下一题').tap()
    await expect(page.getByText(`${place}/8题`)).toBeVisible()
  }
  await service.control('reply', { path: 'Order/saveOption', delay: 1000 })
  await button(page, '确认提交').tap()
  await expect(held(page).getByText('8/8题')).toBeVisible()
  await expect(page.getByRole('heading', { name: '你睡得不错' })).toBeVisible()

  await allowMicrophone(page)
  await page.locator('form').getByRole('button', { name: '语音' }).tap()
  await page.getByText('按住 说话').tap()
  await button(page, '确定').tap()
  await speak(page)
  await button(page, '发送').tap()
  await expect(page.getByText('评价成功')).toBeVisible()
  await expect(page.getByRole('article').filter({ hasText: '晚风' }).getByText('″')).toBeVisible()
})

test('a phone’s browser leaves to pay a test and comes back to its questions, once paid', async ({ open, service }) => {
  const page = await open({ user: 15, as: 'web', path: SLEEP })
  await button(page, '立即测试').tap()
  await button(page, '确认支付').dblclick()
  await page.getByRole('link', { name: '取消' }).click()
  await expect(page.getByText('未完成支付')).toBeVisible()
  await button(page, '确认支付').tap()
  await button(page, '付款').click()
  await expect(page.getByText('支付成功')).toBeVisible()
  await expect(page.getByText('1/8题')).toBeVisible()
  expect(await service.ordered()).toHaveLength(1)
})

test('inside WeChat, which first has to say who pays, a test is paid and begun', async ({ open, service }) => {
  const page = await open({ user: 15, as: 'web', path: SLEEP })
  await page.evaluate(() => velqa.device({ insideWechat: true }))
  await button(page, '立即测试').tap()
  await button(page, '确认支付').tap()
  await page.getByRole('link', { name: '晚风' }).click()
  await button(page, '付款').tap()
  await expect(page.getByText('1/8题')).toBeVisible()
  expect(await service.ordered()).toHaveLength(1)
})

test('a test left unfinished waits among one’s own, and moves on with its order', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/module_home/exam/exam' })
  await button(page, '我的测试').tap()
  await expect(page.getByText('这里还没有内容')).toBeVisible()
  await page.evaluate(() => velqa.pages.push('pages/module_home/exam/details', { id: 4 }))
  await button(page, '免费测试').tap()
  await page.getByText('偶尔').tap()
  await button(page, '返回').last().tap()
  await button(page, '确定').tap()
  await expectPage(page, 'pages/module_home/exam/details')
  await page.goBack()

  await page.getByRole('button', { name: /^焦虑自评/ }).tap()
  await expect(page.getByText('2/5题')).toBeVisible()
  for (let place = 3; place <= 5; place++) {
    await button(page, '下一题').tap()
    await expect(page.getByText(`${place}/5题`)).toBeVisible()
  }
  await button(page, '确认提交').tap()
  await expect(page.getByText('测试结果为：')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('这里还没有内容')).toBeVisible()
  await page.getByRole('tab', { name: '已测试' }).tap()
  await expect(page.getByRole('button', { name: /^焦虑自评/ })).toBeVisible()
})

test('a test that is free for followers waits until its person follows the official account', async ({
  open,
  service,
}) => {
  const page = await open({ user: 16, path: 'pages/module_home/exam/details?id=2' })
  await button(page, '关注公众号测试').tap()
  await expect(page.getByRole('img', { name: 'Velqa公众号二维码' })).toBeVisible()
  await fetch(`${service.url}/official-account?id=16`)
  await button(page, '已关注').tap()
  await expect(page.getByText('1/6题')).toBeVisible()
})
