import type { Page } from '@playwright/test'
import { expect, test } from './fixture'

const TAB = 'pages/recommended/recommended'
const now = () => Math.floor(Date.now() / 1000)

const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })
const names = (page: Page) => page.getByRole('listitem').locator('.name').allTextContents()
const badge = (page: Page) => page.locator('nav button').nth(3).locator('b')

/** Rests the mouse on a row, as a finger would. */
async function press(page: Page, name: string) {
  await row(page, name).hover()
  await page.mouse.down()
  await expect(page.getByRole('button', { name: '删除该聊天' })).toBeVisible()
  await page.mouse.up()
}

const chatOf = (own: number, partner: number, id: number) =>
  `pages/module_utterance/chat?param=${encodeURIComponent(`/chat/${own}/${partner}/${id}`)}`

async function write(page: Page, text: string) {
  await page.getByLabel('输入消息').fill(text)
  await page.getByText('发送', { exact: true }).tap()
}

test('an answer raises its row, the count and the badge; reading it clears exactly these', async ({
  open,
  service,
}) => {
  const user = await open({ user: 15, path: TAB })
  const listener = await open({ user: 2009, path: chatOf(2009, 15, 904) })
  await expect.poll(service.connections).toHaveLength(2)
  expect(await names(user)).toEqual(['林知夏', '江沅', '陈叔'])
  await expect(badge(user)).toHaveText('2')

  await write(listener, '今天也听<b>海浪</b>吗')
  await expect(row(user, '江沅')).toContainText('今天也听<b>海浪</b>吗')
  await expect(row(user, '江沅').getByLabel('1条未读')).toBeVisible()
  await expect(row(user, '江沅').locator('time')).toHaveText(/^\d\d:\d\d$/)
  expect(await names(user)).toEqual(['江沅', '林知夏', '陈叔'])
  await expect(badge(user)).toHaveText('3')

  await row(user, '江沅').tap()
  await expect(user.locator('article').last()).toContainText('今天也听<b>海浪</b>吗')
  // One more is read as it comes.
  await write(listener, '我在')
  await expect(user.getByText('我在', { exact: true })).toBeVisible()
  await expect(badge(user)).toHaveText('2')
  await user.getByRole('button', { name: '返回' }).tap()
  await expect(row(user, '江沅')).toContainText('我在')
  await expect(row(user, '江沅').getByLabel(/未读/)).toHaveCount(0)
  await expect(row(user, '林知夏').getByLabel('2条未读')).toBeVisible()
  await expect(badge(user)).toHaveText('2')
})

test('what came while the connection was down, or another page lay above, is there afterwards', async ({
  open,
  service,
}) => {
  const user = await open({ user: 15, path: TAB })
  const listener = await open({ user: 27, path: chatOf(27, 15, 903) })
  await expect.poll(service.connections).toHaveLength(2)
  await service.control('sockets', { refuse: true, drop: true })
  await write(listener, '断线时写的')
  await expect(listener.getByText('断线时写的')).toBeVisible()
  await expect(row(user, '林知夏')).toContainText('晚一点也行')
  await service.control('sockets', { refuse: false })
  await expect(row(user, '林知夏')).toContainText('断线时写的')
  await expect(row(user, '林知夏').getByLabel('3条未读')).toBeVisible()

  await user.evaluate(() => velqa.pages.push('/pages/module_my/about'))
  await write(listener, '你不在时写的')
  await expect(badge(user)).toHaveText('4')
  await user.evaluate(() => velqa.pages.back())
  await expect(row(user, '林知夏')).toContainText('你不在时写的')
})

test('a conversation is pinned; several are deleted, though the list moves meanwhile', async ({ open, service }) => {
  const user = await open({ user: 15, path: TAB })
  await press(user, '陈叔')
  await user.getByRole('button', { name: '置顶该聊天' }).tap()
  await expect(user.getByText('置顶成功')).toBeVisible()
  await expect.poll(() => names(user)).toEqual(['陈叔', '林知夏', '江沅'])

  await press(user, '江沅')
  await user.getByRole('button', { name: '批量删除' }).tap()
  await user.getByRole('button', { name: '删除(0)' }).tap()
  await expect(user.getByText('请选择聊天列表')).toBeVisible()
  await row(user, '江沅').tap()
  await row(user, '林知夏').tap()
  await row(user, '江沅').tap()
  await expect(user.getByRole('button', { name: '删除(1)' })).toBeVisible()

  const listener = await open({ user: 2009, path: chatOf(2009, 15, 904) })
  await write(listener, '早安')
  await expect.poll(() => names(user)).toEqual(['陈叔', '江沅', '林知夏'])
  await user.getByRole('button', { name: '删除(1)' }).tap()
  await user.getByRole('button', { name: '确认' }).tap()
  await expect.poll(() => names(user)).toEqual(['陈叔', '江沅'])
  await expect(badge(user)).toHaveText('1')
  const { requests } = await service.control('requests', { path: 'im/Mark/V2_delete' })
  expect(requests.map(({ body }: { body: string }) => JSON.parse(body))).toEqual([{ mark_id: '903' }])
})

test('all is marked as read at once, and stands there again when that failed', async ({ open, service }) => {
  const user = await open({ user: 15, path: TAB })
  await expect(badge(user)).toHaveText('2')
  await service.control('reply', { path: 'mes/Message/upMessage', status: 500, delay: 1500 })
  await user.getByRole('button', { name: '一键已读' }).tap()
  await user.getByRole('button', { name: '设为已读' }).tap()
  await expect(badge(user)).toHaveCount(0)
  await expect(badge(user)).toHaveText('2')
  await expect(row(user, '林知夏').getByLabel('2条未读')).toBeVisible()

  await user.getByRole('button', { name: '设为已读' }).tap()
  await expect(user.getByRole('button', { name: '设为已读' })).toBeHidden()
  await expect(badge(user)).toHaveCount(0)
  await expect(user.getByLabel(/未读/)).toHaveCount(0)
})

test('every kind of message has its preview, and texts stay texts', async ({ open, service }) => {
  const kinds: [partner: number, shown: string, message: object][] = [
    [2001, '[图片]', { type: 2, content: '/uploads/img/hill.jpg' }],
    [2002, '[语音]', { type: 3, content: '/uploads/im/1.mp3' }],
    [2003, '[支付订单]', { type: 4, content: '{}' }],
    [2004, '[树洞]', { type: 10, content: '{}' }],
    [2005, '[系统推荐老师]', { type: 11, content: '[]' }],
    [2006, '[答谢礼物]', { type: 13, content: '{}' }],
    [2008, '<img src=x onerror=alert(1)> 晚安🌙', { content: '&lt;img src=x onerror=alert(1)&gt; 晚安&#127769;' }],
    [2010, '<b>引用</b>', { type: 12, content: '<b>引用</b>' }],
    [2011, '你撤回一条消息', { from: 15, withdrawal_status: 1 }],
  ]
  const conversations = Object.fromEntries(
    kinds.map(([partner, , message], at) => [
      700 + at,
      {
        mark_id: 700 + at,
        members: [15, partner],
        opened_at: now(),
        messages: [
          {
            mid: 70_000 + at,
            from: partner,
            to: 15,
            type: 1,
            sub_type: 'message',
            is_read: 1,
            timestamp: now() - at,
            ...message,
          },
        ],
      },
    ]),
  )
  const empty = { mark_id: 720, members: [15, 2012], opened_at: now() + 60, messages: [] }
  await service.control('scene', { set: { conversations: { ...conversations, 720: empty } } })
  const user = await open({ user: 15, path: TAB })
  await expect(user.locator('.preview').first()).toHaveText('')
  expect((await user.locator('.preview').allTextContents()).slice(1, 10)).toEqual(kinds.map(([, shown]) => shown))
})

test('somebody who is not signed in is led to the log-in page, and told why when they come back', async ({ open }) => {
  const page = await open({ path: TAB })
  await expect.poll(() => page.evaluate(() => velqa.pages.top?.path)).toBe('pages/login/login')
  await page.evaluate(() => velqa.pages.back())
  await page.getByText('请登录后查看').tap()
  await expect.poll(() => page.evaluate(() => velqa.pages.top?.path)).toBe('pages/login/login')
})
