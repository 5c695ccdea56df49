import { expect, test } from './fixture'
import { agree, button, enterCode, push, signedIn, title } from './steps'

test('a friend joins by the copied link, and both are thanked', async ({ open, service }) => {
  const coupons = async (id: number) => {
    const all = Object.values<{ owner: number; description: string }>(await service.look('coupons'))
    return all.filter(({ owner, description }) => owner === id && description === '邀请有奖').length
  }
  const inviter = await open({ user: 15, as: 'web', path: 'pages/module_my/invite' })
  await inviter.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await button(inviter, '点击分享').tap()
  await button(inviter, '分享好友').tap()
  await expect(inviter.getByText('链接已复制，可粘贴分享给好友')).toBeVisible()
  const link = new URL(await inviter.evaluate(() => navigator.clipboard.readText()))

  const friend = await open({ as: 'web' })
  await friend.goto(link.href)
  await button(friend, '立即加入').tap()
  await enterCode(friend, service, '13900001234')
  await agree(friend)
  await button(friend, '登录/注册').tap()
  await expect.poll(() => coupons(15)).toBe(1)
  await expect.poll(() => signedIn(friend)).toBeTruthy()
  expect(await coupons(Number(await signedIn(friend)))).toBe(1)
})

test('inside WeChat the page stands in its menu with the own code', async ({ open }) => {
  const page = await open({ user: 15, as: 'web' })
  await page.evaluate(() => velqa.device({ insideWechat: true }))
  await push(page, 'pages/module_my/invite')
  await expect.poll(() => page.evaluate(() => velqa.device({}).card?.link)).toContain('invite_code=V15')
  await button(page, '点击分享').tap()
  await button(page, '分享好友').tap()
  await expect(page.getByText('点击右上角选择朋友或朋友圈分享')).toBeVisible()
})

test('a board becomes a poster, and a missing head does not keep it', async ({ open, service }) => {
  const page = await open({ user: 27, path: 'pages/module_my/rankingList' })
  await page.route('**/head/woman-27*', (route) => route.abort())
  await button(page, '切换榜单').tap()
  await button(page, '接单榜单').tap()
  await button(page, '确定').tap()
  await expect(title(page)).toContainText('接单榜单')
  await page.getByRole('tab', { name: '月榜' }).tap()
  await button(page, '分享').tap()
  await page.getByText('点击去保存图片').tap()
  await expect(page.getByText('保存成功!')).toBeVisible()
  expect((await service.asked('system/Upload/base64')).length).toBe(1)
})
