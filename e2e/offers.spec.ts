import type { Locator, Page } from '@playwright/test'
import { expect, hasStarted, test } from './fixture'
import { agree, button, enterCode, expectPage, push, setNetwork, tab } from './steps'

type Open = Parameters<Parameters<typeof test>[2]>[0]['open']

/** The home tab, whose time the test can move. */
async function openHome(open: Open, user = 0) {
  const page = await open({ user, path: 'pages/home/home' })
  await page.clock.install()
  await page.reload()
  await hasStarted(page)
  await expect(page.getByRole('article').first()).toBeVisible()
  return page
}

const offer = (page: Page, name: string) => page.getByRole('dialog', { name })

/** Lets time pass until something has come by itself: its answer may still be on the way. */
const passUntil = (page: Page, awaited: Locator) =>
  expect(async () => {
    await page.clock.runFor(1000)
    await expect(awaited).toBeVisible({ timeout: 100 })
  }).toPass({ intervals: [100] })

/** What closes each thing that comes by itself. */
const ways: Record<string, string> = {
  新版本: '下次再说',
  青少年模式: '我知道了',
  欢迎回来: '关闭',
  即时倾诉: '不去了',
  推荐老师: '关闭',
}

test('two minutes on the home tab: one thing at a time, and each goes without a network', async ({ open, service }) => {
  test.slow()
  await service.control('scene', { name: 'offers' })
  const page = await openHome(open, 15)
  // It lies above whatever has come before its answer.
  await expect(offer(page, '新版本')).toBeVisible()
  const seen: string[] = []
  for (let second = 0; second < 120; second++) {
    await page.clock.runFor(1000)
    const names = await page
      .locator('[role=dialog]:not(.popup-leave-active)')
      .evaluateAll((all) => all.map(({ ariaLabel }) => ariaLabel ?? ''))
    expect(names.length).toBeLessThan(2)
    const [name] = names
    if (name) {
      seen.push(name)
      await setNetwork(page, 'none')
      await offer(page, name).getByRole('button', { name: ways[name], exact: true }).tap()
      await expect(offer(page, name)).toBeHidden()
      await setNetwork(page, 'wifi')
    } else if (await page.evaluate(() => velqa.pages.isTop('pages/module_home/problemSelection'))) {
      seen.push('期望解决问题')
      await button(page, '返回').tap()
      await expectPage(page, 'pages/home/home')
    }
  }
  expect(seen).toEqual([...Object.keys(ways).slice(0, 3), '期望解决问题', ...Object.keys(ways).slice(3)])
})

test('each button leads where it says', async ({ open, service }) => {
  await service.control('scene', { name: 'offers' })
  const page = await openHome(open, 15)
  await button(page, '下次再说').tap()
  await button(page, '开启青少年模式').tap()
  await expectPage(page, 'pages/module_home/teenageMode')
  await page.goBack()
  await button(page, '我知道了').tap()

  const use = button(page, '去使用').first()
  await passUntil(page, use)
  await use.tap()
  await expect(page.getByText('领取成功')).toBeVisible()
  await page.clock.runFor(1000)
  await expectPage(page, 'pages/utterance/utterance')
  expect(Object.values(await service.look('coupons'))).toContainEqual(
    expect.objectContaining({ owner: 15, price: 30, isTaken: true }),
  )

  // The invitation is made once, and would be lost if the questions opened while it is on its way.
  const invitation = { path: 'getExperienceRec' }
  await service.control('reply', { ...invitation, status: 502, times: 0 })
  await tab(page, '首页').tap()
  await passUntil(page, button(page, '返回'))
  await expectPage(page, 'pages/module_home/problemSelection')
  await service.control('reply', { ...invitation, clear: true })
  await page.goBack()
  await expectPage(page, 'pages/home/home')
  await passUntil(page, button(page, '立即倾诉'))
  await button(page, '立即倾诉').tap()
  await expectPage(page, 'pages/module_home/matching/releaseOrder')

  await page.goBack()
  await expectPage(page, 'pages/home/home')
  // She shows for ten seconds.
  const talk = offer(page, '推荐老师').getByRole('button', { name: '私聊' })
  await passUntil(page, talk)
  await talk.tap()
  await expectPage(page, 'pages/module_utterance/chat')
})

test('a visitor taps the gift, logs in, claims it and stands before quick matching', async ({ open, service }) => {
  const page = await openHome(open)
  await page.clock.runFor(5000)
  await expect(offer(page, '第一次倾诉，我们请你')).toBeHidden()
  await page.clock.runFor(6000)
  await button(page, '立即领取').tap()

  await enterCode(page, service, '13800000016')
  await agree(page)
  await button(page, '登录/注册').tap()

  await button(page, '立即领取').tap()
  await expect(page.getByText('领取成功')).toBeVisible()
  await page.clock.runFor(1000)
  await expectPage(page, 'pages/module_home/matching/releaseOrder')
  await expect(page.getByText('1张可用')).toBeVisible()
})

test('a forced update: refused, failed, loaded at the second attempt', async ({ open, service }) => {
  await service.control('scene', { set: { release: { version: '3.2.0', update_type: 1 } } })
  const page = await openHome(open, 15)
  const update = offer(page, '新版本')
  const hasQuit = page.evaluate(() => new Promise((done) => (window.close = () => done(true))))
  await button(page, '下次再说').tap()
  expect(await hasQuit).toBe(true)
  await page.clock.runFor(500)

  await setNetwork(page, 'none')
  await button(page, '立即升级').tap()
  await expect(page.getByText('下载失败!')).toBeVisible()
  await expect(update).toBeVisible()
  await page.clock.runFor(500)

  await setNetwork(page, 'wifi')
  await button(page, '立即升级').tap()
  await expect(update).toBeHidden()
  await expect(page.getByRole('status').filter({ hasText: /正在下载...【\d+%】/ })).toBeVisible()
  const restart = page.waitForEvent('domcontentloaded')
  await button(page, '安装').tap()
  await restart
  await hasStarted(page)
  expect(await page.evaluate(() => velqa.user.versions)).toBe('3.2.0')
  await push(page, 'pages/module_my/about')
  await page.getByText('版本更新').tap()
  await expect(page.getByText('已经是最新版本')).toBeVisible()
})
