import { expect, test } from './fixture'
import { button, choosePicture, expectPage, field, held, push } from './steps'

test('a new name and head wait for their review; a refused one is corrected, and then others see both', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, as: 'web', path: 'pages/module_my/qsinformation' })
  const rename = async (name: string) => {
    await page.getByText('昵称', { exact: true }).click()
    await field(page, '请输入昵称，2~9个字符。').fill(name)
    await button(page, '确认').click()
    await expect(page.getByText('审核中').first()).toBeVisible()
  }
  await rename('不想起床')
  await service.control('review', { kind: 'nickname', id: 15, result: 2, msg: '请使用更合适的昵称' })
  await page.reload()
  await rename('晚风轻轻')

  await choosePicture(page, page.getByText('头像', { exact: true }))
  await button(page, '确定').click()
  await expect(page.getByText('审核中')).toHaveCount(2)

  const other = await open({ user: 27, path: 'pages/recommended/recommended' })
  await expect(other.getByRole('button', { name: /^在线 晚风/ })).toBeVisible()
  await expect(other.getByRole('button', { name: /^在线 晚风轻轻/ })).toHaveCount(0)
  await service.control('review', { kind: 'nickname', id: 15, result: 1 })
  await service.control('review', { kind: 'headimg', id: 15, result: 1 })
  await other.reload()
  await expect(
    other
      .getByRole('button', { name: /^在线 晚风轻轻/ })
      .locator('img')
      .first(),
  ).toHaveAttribute('src', /\/uploads\/img\//)
})

test('every counter of the me tab leads to its list', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/my/my' })
  await page.clock.install()
  const lists = [
    ['关注', 'pages/module_my/focus', '沈静'],
    ['访客', 'pages/module_my/visitors', '江沅'],
    ['收藏', 'pages/module_my/collection', '凌晨两点醒着的人'],
    ['粉丝', 'pages/module_my/fans', '江沅'],
    ['树洞', 'pages/module_my/myhelp', '分手第十六天'],
  ] as const
  for (const [name, path, entry] of lists) {
    await page.getByRole('button', { name: new RegExp(`^[1-9]\\d* ?${name}$`) }).tap()
    await expectPage(page, path)
    await expect(page.getByText(entry).first()).toBeVisible()
    await button(page, '返回').tap()
    await expectPage(page, 'pages/my/my')
    // A tap right after the last one counts as the same.
    await page.clock.fastForward(500)
  }
})

test('who goes back while their place is being saved stays where they went', async ({ open, service }) => {
  const page = await open({ user: 27, path: 'pages/module_my/qsinformation' })
  await page.clock.install()
  await push(page, 'pages/module_my/region?area=绍兴')
  await service.control('reply', { path: 'setArea', delay: 800 })
  const saved = page.waitForResponse(/setArea/)
  await button(page, '保存').tap()
  await button(page, '返回').tap()
  await saved
  await page.clock.runFor(2000)
  await expectPage(page, 'pages/module_my/qsinformation')
})

test('a day of birth that has been confirmed is neither changed nor taken back while it is being saved', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: 'pages/module_my/qsinformation' })
  await page.getByText('出生日期').tap()
  await service.control('reply', { path: 'setBirthday', delay: 1000 })
  await button(page, '确认').tap()
  await expect(held(page).getByText('1995')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('dialog', { name: '出生日期' })).toBeVisible()
  await expect(page.getByRole('dialog', { name: '出生日期' })).toHaveCount(0)
  await expectPage(page, 'pages/module_my/qsinformation')
})
