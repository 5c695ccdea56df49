import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { allowMicrophone, button, choosePicture, expectPage, field, setNetwork, speak, tab } from './steps'

/** A photo as phones take them: it tells where. */
async function photo(page: Page) {
  const picture = await page.screenshot({ type: 'jpeg' })
  const place = Buffer.from('Exif\0\0GPSLatitude 31.2304')
  const header = Buffer.from([0xff, 0xe1, 0, place.length + 2])
  return Buffer.concat([picture.subarray(0, 2), header, place, picture.subarray(2)])
}

/** All that the service tells a window from now on. */
function overhear(page: Page) {
  const heard: Promise<string>[] = []
  page.on('response', (reply) => {
    if (reply.url().includes('/api/v1/')) heard.push(reply.text().catch(() => ''))
  })
  page.on('websocket', (socket) =>
    socket.on('framereceived', ({ payload }) => heard.push(Promise.resolve(String(payload)))),
  )
  return async () => (await Promise.all(heard)).join('\n')
}

test('who posts without a name stays unknown, also while answering; three people talk', async ({ open, service }) => {
  const text = '今天第一次一个人看完一场电影。'
  const author = await open({ user: 15, as: 'web', path: 'pages/module_mind/release' })
  await field(author, '请输入树洞信息').fill(text)
  await button(author, '匿名').click()
  await choosePicture(author, button(author, '添加图片'), { mimeType: 'image/jpeg', buffer: await photo(author) })
  await expect(button(author, '查看图片')).toBeVisible()
  await expect.poll(() => author.evaluate(() => JSON.stringify(velqa.storage))).toContain('/uploads/img/')
  await author.reload()
  await expect(field(author, '请输入树洞信息')).toHaveValue(text)
  await expect(author.getByRole('button', { name: /^匿名/ })).toHaveAttribute('aria-pressed', 'true')
  await service.control('reply', { path: 'Help/create', code: 0, msg: '系统繁忙，请稍后再试' })
  await button(author, '发布').click()
  await expect(author.getByText('系统繁忙，请稍后再试')).toBeVisible()
  await button(author, '发布').dblclick()
  await expectPage(author, 'pages/mind/mind')
  await expect(author.getByText(text)).toHaveCount(1)

  const listener = await open({ user: 27, path: 'pages/mind/mind' })
  await expect(listener.getByText(text)).toBeVisible()
  const listenerHeard = overhear(listener)
  await listener.getByText(text).tap()
  await expect(button(listener, '找TA聊聊')).toHaveCount(0)
  await button(listener, '语音').tap()
  await allowMicrophone(listener)
  await listener.getByText('按住 说话').tap()
  await button(listener, '确定').tap()
  await speak(listener)
  await button(listener, '发送').tap()
  await expect(listener.getByText('回答(1)')).toBeVisible()

  const other = await open({ user: 1001, path: 'pages/mind/mind' })
  await expect(other.getByText(text)).toBeVisible()
  const otherHeard = overhear(other)
  await other.getByText(text).tap()
  await other.getByRole('article').getByRole('button', { name: '回复' }).first().tap()
  await field(other, '回复@林知夏：').fill('老师的声音真好听。')
  await other.getByText('回复@林知夏：').tap()
  await button(other, '发布').tap()
  await expect(other.getByText('老师的声音真好听。')).toBeVisible()
  await expect(other.getByText('回复@林知夏：')).toBeVisible()

  await tab(author, '消息').click()
  await author.getByRole('button', { name: /^互动/ }).click()
  await author
    .getByRole('button', { name: /新的回答.*点击查看/ })
    .first()
    .click()
  await expectPage(author, 'pages/module_mind/fordetails')
  await author.getByRole('article').getByRole('button', { name: '回复' }).first().click()
  await field(author, '回复@林知夏：').fill('是的，我坐到了最后。')
  await button(author, '发布').click()
  await button(author, '采纳').click()
  await expect(author.getByText('已采纳解答')).toBeVisible()

  for (const [page, heard] of [
    [listener, listenerHeard],
    [other, otherHeard],
  ] as const) {
    await page.reload()
    await expect(page.getByText('是的，我坐到了最后。')).toBeVisible()
    expect(await heard()).toContain('是的，我坐到了最后。')
    expect(await heard()).not.toMatch(/"(uid|id|fid|tid)":"?15\b|晚风|head\/15\./)
  }
  const [picture] = Object.values<{ photos: string[] }>(await service.look('posts')).at(-1)?.photos ?? []
  const bytes = Buffer.from(await (await fetch(service.url + picture)).arrayBuffer())
  expect([bytes.length > 1000, bytes.includes('GPS')]).toEqual([true, false])
})

test('a post that could not be deleted is still there', async ({ open }) => {
  const page = await open({ user: 15, path: 'pages/module_my/myhelp' })
  await expect(page.getByText('分手第十六天')).toBeVisible()
  await setNetwork(page, 'none')
  await button(page, '删除').last().dispatchEvent('click')
  await setNetwork(page, 'wifi')
  await expect(page.getByText('分手第十六天')).toBeVisible()
})

test('whoever reads their post once more while it is sent is not taken away from it by a refusal', async ({
  open,
  service,
}) => {
  const page = await open({ user: 15, path: 'pages/module_mind/release' })
  await page.setViewportSize({ width: 375, height: 400 })
  await field(page, '请输入树洞信息').fill('今晚睡不着。')
  await service.control('reply', { path: 'Help/create', code: 0, msg: '请稍后再试', delay: 1000 })
  await button(page, '发布').tap()
  const words = page.getByPlaceholder('请输入树洞信息')
  await words.scrollIntoViewIfNeeded()
  await expect(button(page, '发布')).toBeFocused()
  await expect(words).toBeInViewport()
})
