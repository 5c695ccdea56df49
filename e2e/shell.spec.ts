import type { BrowserContext } from '@playwright/test'
import { expect, openBrowser, test } from './people'
import { asked, insideShell } from './shell'
import { agree, button, chatOf, tab, title } from './steps'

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
      'Phone.hasApp': { isThere: true },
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
        queueMicrotask(() => window.phone.tell('Phone.tap', { extras }))
      },
      platform === 'ios' ? extras : JSON.stringify(extras),
    )
    const page = await browserOfOne.newPage()
    await page.goto('/')
    await expect(page).toHaveURL(/module_my\/wallet$/)
  })
}

test('android: who comes back from WeChat without its answer, or never got there, can try again', async ({
  browserOfOne,
}) => {
  await insideShell(browserOfOne, 'android', { 'Phone.hasApp': { isThere: true }, 'CapacitorWechat.auth': null })
  const page = await browserOfOne.newPage()
  await page.clock.install()
  await page.goto('/#/pages/login/login')
  await agree(page)
  const wechat = button(page, '微信登录')
  for (const [attempt, waitMs] of [3000, 18_000].entries()) {
    await wechat.click()
    await expect.poll(() => asked(page, 'CapacitorWechat.auth')).toHaveLength(attempt + 1)
    if (attempt === 0) await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await page.clock.fastForward(waitMs)
    await expect(wechat).toHaveAttribute('aria-busy', 'false')
  }
})

test('android: the back key closes a page; on a tab it shows the phone’s home screen', async ({ browserOfOne }) => {
  await insideShell(browserOfOne, 'android')
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/my/my')
  await tab(page, '首页').click()
  await expect(page).toHaveURL(/home\/home$/)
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
  const coins = () => people.look('people.15.coins')
  expect(await coins()).toBe(100)

  await page.goto('/')
  await expect.poll(coins).toBe(205)
  await expect.poll(() => asked(page, 'InAppPurchase.finishTransaction')).toHaveLength(1)
})

test('ios: who has an Apple account logs in with it', async ({ browserOfOne }) => {
  const granted = { authorizationCode: 'apple-16', idToken: 'apple-16', user: 'apple-16' }
  await insideShell(browserOfOne, 'ios', { 'AppleSignIn.signIn': granted })
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/login/login')
  await expect(button(page, '微信登录')).toBeHidden()
  await agree(page)
  await button(page, '苹果登录').click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('android: coins are paid in WeChat’s app, and Alipay is not offered', async ({ browserOfOne, people }) => {
  await signIn(browserOfOne, people.control, 15)
  await insideShell(browserOfOne, 'android')
  const order = {
    partnerid: '1900',
    prepayid: 'wx27',
    noncestr: 'n',
    timestamp: 1798761600,
    package: 'Sign=WXPay',
    sign: 's',
  }
  await people.control('reply', { path: 'Wechat/wechatAppv2', code: 1, data: { wechatApp: order } })
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/module_my/skype')
  await expect(page.getByText('微信支付')).toBeVisible()
  await expect(page.getByText('支付宝')).toHaveCount(0)
  await button(page, '确认支付').click()
  await expect
    .poll(() => asked(page, 'CapacitorWechat.sendPaymentRequest'))
    .toMatchObject([{ partnerId: '1900', prepayId: 'wx27', timeStamp: '1798761600', package: 'Sign=WXPay' }])
})

test('android: a listener’s poster is saved to the album and handed to other apps', async ({
  browserOfOne,
  people,
}) => {
  await signIn(browserOfOne, people.control, 15)
  await insideShell(browserOfOne, 'android', {
    'Phone.hasApp': { isThere: true },
    'Media.getAlbumsPath': { path: '/albums' },
    'Filesystem.writeFile': { uri: 'file:///cache/share.png' },
  })
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/module_my/personal?id=2001&auth=1')
  await button(page, '分享').click()
  await button(page, '图片').click()
  await button(page, '保存图片').click()
  await expect
    .poll(() => asked(page, 'Media.savePhoto'))
    .toMatchObject([{ path: expect.stringMatching(/^data:image/), albumIdentifier: '/albums/Velqa' }])
  await button(page, 'QQ好友').click()
  await expect.poll(() => asked(page, 'Share.share')).toMatchObject([{ files: ['file:///cache/share.png'] }])
  await button(page, '分享').click()
  await button(page, '链接').click()
  await button(page, '朋友圈').click()
  await expect
    .poll(() => asked(page, 'CapacitorWechat.share'))
    .toMatchObject([{ scene: 1, type: 'link', thumbUrl: expect.stringMatching(/^data:image/) }])
})

test('android: the app stays awake behind others, and loads its own new version', async ({ browserOfOne, people }) => {
  await people.control('scene', { name: 'offers' })
  await signIn(browserOfOne, people.control, 15)
  await insideShell(browserOfOne, 'android', {
    'JPush.checkPermissions': { permission: 'granted' },
    'Phone.mayStandAbove': { isAllowed: false },
    'Phone.askToStandAbove': { isAllowed: true },
    'BatteryOptimization.isBatteryOptimizationEnabled': { enabled: false },
    'Filesystem.getUri': { uri: 'file:///cache/velqa.apk' },
  })
  const page = await browserOfOne.newPage()
  await page.goto('/')
  await button(page, '立即升级').click()
  await expect.poll(() => asked(page, 'FileOpener.open')).toMatchObject([{ filePath: 'file:///cache/velqa.apk' }])
  expect(await asked(page, 'Phone.showNotice')).toMatchObject([{ content: '开始下载! ' }, { content: '下载完成! ' }])

  await page.goto('/#/pages/recommended/recommended')
  await expect
    .poll(() => asked(page, 'Phone.stayAwake'))
    .toMatchObject([{ kind: 2 ** 30, title: 'Velqa', channelId: 'velqa' }])

  await page.goto('/#/pages/module_my/about')
  await page.getByText('检查是否加入电池优化白名单').click()
  await expect(page.getByText('已加入白名单')).toBeVisible()
  // Right after a tap another one is none.
  for (const [row, call] of [
    ['获取悬浮窗权限', 'Phone.askToStandAbove'],
    ['设置自启动、后台运行', 'NativeSettings.openAndroid'],
  ])
    await expect(async () => {
      await page.getByText(row).click()
      expect(await asked(page, call)).not.toEqual([])
    }).toPass()
})

test('android: whoever calls is asked for the microphone first, and told when the vendor lets nobody in', async ({
  browser,
  browserOfOne,
  people,
}) => {
  const others = await openBrowser(browser, people)
  await signIn(others, people.control, 27)
  await (await others.newPage()).goto('/')

  await signIn(browserOfOne, people.control, 15)
  await insideShell(browserOfOne, 'android')
  const page = await browserOfOne.newPage()
  await page.goto(`/#/${chatOf(15, 27)}`)
  await page.getByRole('button', { name: /^(立即通话|免费通话)/ }).click()
  await button(page, '网络通话2').click()
  await button(page, '拨打').click()
  // The token of the stand-in opens no room of Qiniu's.
  for (const text of ['麦克风权限', '音视频初始化失败']) {
    await expect(page.getByRole('alertdialog')).toContainText(text)
    await button(page, '确定').click()
  }
  await expect(page).toHaveURL(/chat/)
  await others.close()
})
