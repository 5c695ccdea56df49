import { expect, test } from './fixture'
import { button, expectPage, push } from './steps'

for (const as of ['web', 'ios'] as const)
  test(`a series is bought and watched, one lesson after the other (${as})`, async ({ open, service }) => {
    const page = await open({ user: 15, as, path: 'pages/module_home/course/index' })
    await page.getByText('睡个好觉：七天睡眠练习').tap()
    await expect(button(page, '1、今晚先不要求自己睡着')).toBeDisabled()
    await expect(button(page, '播放')).toHaveCount(0)

    await button(page, '立即购买¥29.9').tap()
    await page.getByText('Velqa豆支付').tap()
    await button(page, '确认支付').dblclick()
    await expectPage(page, 'pages/module_home/course/series')
    expect((await service.ordered()).length).toBe(1)

    await button(page, '播放').first().tap()
    await button(page, '全屏').tap()
    await button(page, '1.0X').tap()
    await button(page, '2.0X').tap()
    await button(page, '锁定').tap()
    await expect(button(page, '2.0X')).toHaveCount(0)
    await expect(page.getByLabel('进度')).toHaveCount(0)

    const film = page.locator('video')
    await expect(button(page, '2、给身体一个信号')).toHaveAttribute('aria-current', 'true')
    const speed = () => film.evaluate((film: HTMLVideoElement) => !film.paused && film.playbackRate)
    await expect.poll(speed).toBe(2)

    await push(page, 'pages/module_my/qssetup')
    await expect.poll(speed).toBe(false)
    await page.goBack()
    await expect.poll(speed).toBe(2)

    // Somebody changes their mind before a slow film has begun.
    await page.route('**/1-3.mp4', () => {})
    await button(page, '3、凌晨醒来怎么办').tap()
    await button(page, '1、今晚先不要求自己睡着').tap()
    await expect(button(page, '暂停')).toBeVisible()

    await page.route('**/1-4.mp4', (route) => route.abort())
    await button(page, '4、和担心约个时间').tap()
    await expect(page.getByText('视频没有加载出来')).toBeVisible()
    await page.unroute('**/1-4.mp4')
    await button(page, '播放').first().tap()
    await expect.poll(speed).toBe(2)
  })

test('a place in the training camp is sold once, and never without its price', async ({ open }) => {
  const page = await open({ user: 27, path: 'pages/module_home/train' })
  await button(page, '立即报名').tap()
  await expect(page.getByText('299').first()).toBeVisible()
  await button(page, '确认支付').tap()
  await button(page, '付款').tap()
  await expect(button(page, '已报名')).toBeDisabled()
})
