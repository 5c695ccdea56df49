import type { BrowserContext } from '@playwright/test'
import { expect, test } from './people'
import { asked, insideShell } from './shell'
import { agree, button, tab, title } from './steps'

// One build for all of them.
test.describe.configure({ mode: 'default' })

/** Somebody who has used the app before. */
async function signIn(context: BrowserContext, control: (name: string, fields: object) => Promise<object>, id: number) {
  const { token, user } = (await control('login', { id })) as { token: string; user: object }
  const kept = Object.entries({ token, userinfo: user, set_uid: id, hasConsent: true })
  await context.addInitScript((kept) => {
    if (localStorage.length === 0)
      for (const [key, value] of kept) localStorage.setItem(`velqa:${key}`, JSON.stringify(value))
  }, kept)
}

for (const platform of ['android', 'ios'] as const) {
  test(`${platform}: who has WeChat logs in with it, and hears of messages from then on`, async ({ browserOfOne }) => {
    await insideShell(browserOfOne, platform, {
      'CapacitorWechat.isInstalled': { installed: true },
      'CapacitorWechat.auth': { code: 'wechat-15' },
      'JPush.checkPermissions': { permission: 'prompt' },
      'JPush.requestPermissions': { permission: 'granted' },
      'JPush.getRegistrationID': { registrationId: 'phone-1' },
    })
    const page = await browserOfOne.newPage()
    await page.goto('/#/pages/login/login')
    expect(await asked(page, 'JPush.startJPush')).toEqual([])
    await agree(page)
    await button(page, '微信登录').click()
    await expect(page).toHaveURL(/home\/home$/)
    await expect.poll(() => asked(page, 'JPush.setAlias')).toEqual([{ alias: 'prod_15' }])
  })

  test(`${platform}: a notification that was tapped before the app ran leads on`, async ({ browserOfOne, people }) => {
    await signIn(browserOfOne, people.control, 15)
    await insideShell(browserOfOne, platform, { 'JPush.checkPermissions': { permission: 'granted' } })
    const extras = { type: 0, url: '/pages/module_my/wallet' }
    await browserOfOne.addInitScript(
      (extras) => {
        // The order of scripts is open.
        queueMicrotask(() => window.phone.tell('Taps.tap', { extras }))
      },
      platform === 'ios' ? extras : JSON.stringify(extras),
    )
    const page = await browserOfOne.newPage()
    await page.goto('/')
    await expect(page).toHaveURL(/module_my\/wallet$/)
  })
}

test('android: the back key closes a page; on a tab it shows the phone’s home screen', async ({ browserOfOne }) => {
  await insideShell(browserOfOne, 'android')
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/my/my')
  await tab(page, '首页').click()
  await page.evaluate(() => {
    location.hash = '#/pages/module_my/about'
  })
  await expect(title(page)).toHaveText('关于Velqa')
  const back = () => page.evaluate(() => window.phone.tell('App.backButton', { canGoBack: true }))
  await back()
  await expect(page).toHaveURL(/home\/home$/)
  expect(await asked(page, 'App.minimizeApp')).toHaveLength(0)
  await back()
  expect(await asked(page, 'App.minimizeApp')).toHaveLength(1)
})

test('ios: coins that the service does not take at first come with the next start', async ({
  browserOfOne,
  people,
}) => {
  await signIn(browserOfOne, people.control, 15)
  await insideShell(browserOfOne, 'ios')
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/module_my/skype')
  await people.control('reply', { path: 'payment/Apple/recharge', code: 0, msg: '系统繁忙' })
  await button(page, '确认支付').click()
  await expect(page.getByText('请不要重复购买')).toBeVisible()
  const coins = async () => (await people.control('world', { path: 'people.15.coins' })).value
  expect(await coins()).toBe(100)

  await page.goto('/')
  await expect.poll(coins).toBe(205)
  await expect.poll(() => asked(page, 'InAppPurchase.finishTransaction')).toHaveLength(1)
})
