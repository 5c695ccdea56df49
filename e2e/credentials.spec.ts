import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, choosePicture, field, hold, recordSignature } from './steps'

test('a voice that could not be sent is kept until it is up, and then others hear it', async ({ open, service }) => {
  test.slow()
  const page = await open({ user: 28, as: 'web', path: 'pages/module_my/voice' })
  await recordSignature(page)

  await service.control('reply', { path: 'Upload/FormUpload', cut: true })
  await button(page, '上传').tap()
  await expect(page.getByText('网络没有响应，请检查后再试')).toBeVisible()
  await button(page, '上传').tap()
  await expect(page.getByText('上传成功')).toBeVisible()

  const user = await open({ user: 15, path: 'pages/module_my/personal?id=28&auth=1' })
  const sound = user.waitForResponse(/\/uploads\/.*\.mp3/)
  const voice = user.getByRole('button', { name: '15”' })
  await voice.tap()
  expect((await sound).headers()['content-type']).toBe('audio/mpeg')
  await expect(voice).toHaveAttribute('aria-pressed', 'true')
})

test('five photos survive a closed app, and stand on the listener’s page once they are accepted', async ({
  open,
  service,
}) => {
  const page = await open({ user: 28, as: 'web', path: 'pages/module_my/mainPageBg' })
  const removers = page.getByRole('button', { name: '删除图片' })
  for (let count = 1; count <= 5; count++) {
    await addPhoto(page)
    await expect(removers).toHaveCount(count)
  }
  await expect(page.locator('li.running')).toHaveCount(0)
  await page.reload()
  await expect(removers).toHaveCount(5)
  await button(page, '保存').tap()
  await expect(page.getByText('保存成功')).toBeVisible()

  await service.control('review', { kind: 'background_img', id: 28, result: 1 })
  const user = await open({ user: 15, path: 'pages/module_my/personal?id=28&auth=1' })
  await expect(user.getByText('1/6')).toBeVisible()
})

test('a listener adds a topic of their own, says something about it and gives up another one', async ({ open }) => {
  const page = await open({ user: 27, path: 'pages/module_my/mylabel' })
  await button(page, '我知道了').tap()
  await button(page, '添加更多').tap()
  await page.getByLabel('诉求名称').fill('会讲笑话')
  await button(page, '保存').tap()
  await expect(page.getByText('请输入个性宣言')).toBeVisible()
  await page.getByLabel('个性宣言').fill('冷的也有')
  await button(page, '保存').tap()
  await expect(page.getByRole('button', { name: '会讲笑话 冷的也有' })).toBeVisible()

  await hold(page, page.getByRole('button', { name: /^回复很快/ }), page.getByRole('alertdialog', { name: '删除标签' }))
  await button(page, '确定').tap()
  await expect(page.getByRole('button', { name: /^回复很快/ })).toHaveCount(0)

  await page.getByRole('button', { name: /^失恋分手/ }).tap()
  await field(page, '请输入文字').fill('慢慢说')
  await button(page, '保存').tap()
  await expect(page.getByRole('button', { name: '失恋分手 慢慢说' })).toBeVisible()
})

async function addPhoto(page: Page) {
  await choosePicture(page, button(page, '添加图片').first())
  await button(page, '确定').tap()
}
