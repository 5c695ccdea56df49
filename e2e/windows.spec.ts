import type { Page, Route } from '@playwright/test'
import { expect, test } from './people'
import { button, chatOf, enterPassword, input, tab, title, unread } from './steps'

async function signIn(page: Page) {
  await page.goto('/#/pages/login/login')
  await enterPassword(page, '13800000015', 'velqa15!')
  await expect(page).toHaveURL(/home\/home$/)
}

async function signOut(page: Page) {
  await page.goto('/#/pages/module_my/qssetup')
  await button(page, '退出登录').click()
  await expect(page).toHaveURL(/home\/home$/)
}

test('who signs in or out in one window does so in all, and a late refusal ends no new session', async ({
  browserOfOne,
}) => {
  test.slow()
  const [one, other] = [await browserOfOne.newPage(), await browserOfOne.newPage()]
  await other.goto('/#/pages/recommended/recommended')
  await expect(other).toHaveURL(/login\/login$/)
  await signIn(one)
  await expect(other.getByText('林知夏')).toBeVisible()

  const question = new Promise<Route>((resolve) => other.route(/getCount$/, resolve, { times: 1 }))
  await other.reload()
  await expect(other.getByText('林知夏')).toBeVisible()
  await signOut(one)
  await expect(other.getByText('林知夏')).toHaveCount(0)
  await expect(unread(other)).toHaveCount(0)
  await signIn(one)
  const unanswered = await question
  await unanswered.fulfill({ json: { code: 401, msg: '请先登录' } })
  expect(await unanswered.request().response()).toBeTruthy()
  await other.waitForTimeout(1500)

  for (const page of [one, other]) {
    await tab(page, '消息').click()
    await expect(page).toHaveURL(/recommended$/)
    await expect(page.getByRole('button', { name: /林知夏/ })).toBeVisible()
  }
})

test('a window that a new release has left behind starts anew with the page that was asked for, and loses no word', async ({
  browserOfOne,
  people,
}) => {
  const page = await browserOfOne.newPage()
  // An old copy of the first page names files that are gone.
  await page.route(/start-.*\.js$/, (route) => route.fulfill({ status: 404 }), { times: 1 })
  await signIn(page)
  await page.goto(`/#/${chatOf(15, 27)}`)
  await input(page).fill('其实我一直没睡')
  await page.goto('/#/pages/module_my/qssetup')
  await expect(title(page)).toHaveText('设置')

  people.release()
  const restart = page.waitForEvent('load')
  await page.getByText('账号设置').click()
  await restart
  await expect(page.getByText('登录密码')).toBeVisible()
  await page.goBack()
  await expect(title(page)).toHaveText('设置')
  await page.goBack()
  await expect(input(page)).toHaveValue('其实我一直没睡')

  // Only the network is gone: the window stays as it is.
  await browserOfOne.setOffline(true)
  await page.evaluate(() => {
    location.hash = '#/pages/module_my/privacy'
  })
  await expect(page.getByText('页面没有打开，请检查网络后再试')).toBeVisible()
  await expect(input(page)).toHaveValue('其实我一直没睡')
})
