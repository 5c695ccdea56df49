import type { Page } from '@playwright/test'
import { expect, hasStarted, test } from './fixture'
import { agree, button, enterPassword, expectPage, field, placeOf, signedIn } from './steps'

/** Somebody reads a page, and what they tap there asks for a log-in. */
async function askForLogin(page: Page) {
  await page.evaluate(async () => {
    await velqa.pages.push('pages/module_my/about')
    await velqa.user.loginModal()
  })
  await expect(page).toHaveURL(/login\/login$/)
}

async function slide(page: Page) {
  const handle = page.locator('#aliyunCaptcha-sliding-slider')
  const { x, y, width, height } = (await handle.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 }
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + 400, y + height / 2, { steps: 5 })
  await page.mouse.up()
}

test('a new person is in by code, behind the captcha, and back where they were', async ({ open, service }) => {
  await service.control('switches', { captcha: true })
  const page = await open()
  await askForLogin(page)

  await field(page, '请输入手机号').fill('+86 139 1111 2222')
  await button(page, '获取验证码').click()
  await expect(page.getByText('请完成安全验证')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('请完成安全验证')).toBeHidden()
  await button(page, '获取验证码').click()
  await slide(page)
  await expect(page.getByRole('button', { name: /^\d+ 秒后重试$/ })).toBeVisible()
  await expect(page.locator('#aliyunCaptcha-window-popup')).toBeHidden()

  await field(page, '请输入验证码').fill((await service.control('code', { phone: '13911112222' })).code)
  await button(page, '登录/注册').click()
  await expect(page.getByText('请先勾选同意《用户协议》与《隐私协议》')).toBeVisible()
  await agree(page)
  await button(page, '登录/注册').click()

  await expect(page).toHaveURL(/module_my\/about$/)
  const id = await signedIn(page)
  expect(id).toBeGreaterThan(2000)
  await expect.poll(service.connections).toMatchObject([{ id }])
  expect(await page.locator('#aliyunCaptcha-mask').count()).toBe(0)
})

test('a blocked account is told why and keeps what was typed', async ({ open, service }) => {
  const page = await open({ path: 'pages/login/login' })
  await service.control('reply', { path: 'passwordLogin', code: 405, msg: '您的账号已被封禁' })
  await enterPassword(page, '13800000033', 'velqa33!')
  await expect(page.getByRole('alertdialog')).toContainText('您的账号已被封禁')
  await button(page, '我知道了').click()
  await expect(field(page, '请输入手机号')).toHaveValue('13800000033')
  await expect(field(page, '请输入密码')).toHaveValue('velqa33!')
  expect(await signedIn(page)).toBeFalsy()
})

test('a WeChat account gets its session once it has a phone', async ({ open, service }) => {
  const page = await open({ path: 'pages/login/login' })
  await agree(page)
  await button(page, '微信登录').click()
  await button(page, '允许').click()
  await expect(page).toHaveURL(/set_phone\?type=login$/)
  expect(await signedIn(page)).toBeFalsy()

  await page.goBack()
  await expect(page.getByRole('alertdialog')).toContainText('此次登录即失效')
  await button(page, '取消').click()

  await field(page, '请输入手机号').fill('13911113333')
  await button(page, '获取验证码').click()
  await expect(page.getByText('验证码已发送')).toBeVisible()
  await field(page, '请输入验证码').fill('000')
  await button(page, '确定').click()
  await expect(page.getByText('验证码错误')).toBeVisible()
  await field(page, '请输入验证码').fill((await service.control('code', { phone: '13911113333' })).code)
  await button(page, '确定').click()

  await expect(page).toHaveURL(/my\/my$/)
  expect(await signedIn(page)).toBe(31)
  expect(await page.evaluate(() => velqa.storage.token_temporary)).toBeUndefined()
  await expect.poll(service.connections).toMatchObject([{ id: 31 }])
})

test('a forgotten password is recovered, and the new one lets in', async ({ open, service }) => {
  const page = await open({ path: 'pages/login/login' })
  await button(page, '用户密码登入').click()
  await field(page, '请输入手机号').fill('13800000015')
  await button(page, '找回密码').click()

  await expectPage(page, 'pages/module_my/retrieve_pwd')
  await field(page, '请输入手机号').fill('13800000015')
  await button(page, '获取验证码').click()
  await expect(page.getByText('验证码已发送')).toBeVisible()
  const { code } = await service.control('code', { phone: '13800000015' })
  await field(page, '请输入验证码').fill(code)
  await field(page, '请输入密码').fill('moon-7788')
  await field(page, '请输入确认密码').fill('moon-7788')
  await page.getByText('我已阅读并同意').click()
  await button(page, '确认').click()
  await expect(page.getByText('修改成功')).toBeVisible()

  await expect(page).toHaveURL(/login\/login$/)
  await expect(field(page, '请输入手机号')).toHaveValue('13800000015')
  await field(page, '请输入密码').fill('moon-7788')
  await agree(page)
  await button(page, '登录/注册').click()
  await expect(page).toHaveURL(/home\/home$/)
  expect(await signedIn(page)).toBe(15)
})

test('one tap lets in; a refusal leaves the carrier’s screen open', async ({ open, service }) => {
  const page = await open()
  await page.evaluate(() => velqa.device({ onetap: true }))
  await askForLogin(page)
  const screen = page.getByRole('dialog', { name: '一键登录' })
  await screen.getByRole('checkbox').check()
  await service.control('reply', { path: 'cloud/login3', code: 2, msg: '号码认证失败', data: {} })
  await button(page, '本机号码一键登录').click()
  await expect(page.getByText('号码认证失败')).toBeVisible()
  await button(page, '本机号码一键登录').click()
  await expect(page).toHaveURL(/module_my\/about$/)
  await expect(screen).toHaveCount(0)
  expect(await signedIn(page)).toBe(16)
})

test('the page with WeChat’s code brings nothing of the app', async ({ page, service }) => {
  await page.goto(`${service.url}/hybrid/html/scan.html?state=1`)
  await expect(page.getByText('切换到手机号登录')).toBeVisible()
  await expect(page.locator('link[rel=stylesheet]')).toHaveCount(0)
})

test('in a browser a log-in comes back from the provider, and only from where it set out', async ({
  open,
  service,
}) => {
  const page = await open({ as: 'web' })
  await page.goto(`${service.url}/pages/login/h5/wxlogin?code=wechat-15&state=0@@stranger`)
  await expect(page.getByText('登录没有完成，请再试一次')).toBeVisible()
  expect(await service.asked('wechatOfficial')).toEqual([])

  await page.goto(service.url)
  await hasStarted(page)
  for (const isDesktop of [false, true]) {
    await page.evaluate((desktop) => velqa.device({ desktop }), isDesktop)
    await askForLogin(page)
    await agree(page)
    await button(page, '微信登录').click()
    const provider = isDesktop ? page.frameLocator('iframe').frameLocator('iframe') : page
    const person = provider.getByText('晚风')
    // While their page slides in, taps do not count.
    await placeOf(person)
    await person.click()
    // The way back passes this address before the app has started there.
    await expect(async () => expect(await signedIn(page)).toBe(15)).toPass()
    await expect(page).toHaveURL(/module_my\/about$/)
    // The provider's page is not met again.
    await page.goBack()
    await expect(page).toHaveURL(/home\/home$/)
    await page.evaluate(() => velqa.user.setUserInfoStorage(false))
  }
})
