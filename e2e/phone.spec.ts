import { expect, hasStarted, test } from './fixture'
import { button, notify, push } from './steps'

test('a window stays the phone and the person that its first address asked for', async ({ open, service }) => {
  const page = await open({ as: 'ios', user: 27, version: '3.0.9' })
  const tell = async () => {
    await hasStarted(page)
    return page.evaluate(() => {
      const { is_ios, versions, userinfo } = velqa.user
      return [is_ios, versions, (userinfo || undefined)?.id, Boolean(velqa.storage.token)]
    })
  }
  expect(await tell()).toEqual([true, '3.0.9', 27, true])

  await page.goto(`${service.url}/pages/my/my?code=1&state=2`)
  expect(await tell()).toEqual([true, '3.0.9', 27, true])

  await page.evaluate(() => velqa.user.setUserInfoStorage(false))
  await page.reload()
  expect(await tell()).toEqual([true, '3.0.9', undefined, false])
})

test('a tapped notification brings the app back and leads on', async ({ open }) => {
  const page = await open({ user: 15 })
  await page.evaluate(() => velqa.app('background'))
  await notify(page, { tapped: true, extras: { type: 0, url: '/pages/module_my/wallet' } })
  await expect(page).toHaveURL(/#\/pages\/module_my\/wallet$/)
  expect(await page.evaluate(() => velqa.user.is_app_reception)).toBe(true)
})

test('a back ends the system’s question as a refusal and leaves the page', async ({ open }) => {
  const page = await open({ user: 15 })
  await push(page, 'pages/module_my/wallet')
  const answer = page.evaluate(() => velqa.tools.checkCallAuth())
  await button(page, '确定').click()
  await expect(page.getByText('录制音频')).toBeVisible()
  await page.goBack()
  expect(await answer).toBe(false)
  await expect(page).toHaveURL(/wallet$/)
})
