import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { button, chatOf, expectPage, hold, messages, push, row, unread, write } from './steps'

const TAB = 'pages/recommended/recommended'
const now = () => Math.floor(Date.now() / 1000)

/** Name, time and preview of each conversation. */
const rows = async (page: Page) =>
  (await page.getByRole('listitem').allInnerTexts())
    .map((text) => text.replace(/^在线\s+/, '').split('\n'))
    .filter(([name]) => !['系统通知', '订单通知', '互动'].includes(name))
const names = async (page: Page) => (await rows(page)).map(([name]) => name)

const openMenu = (page: Page, name: string) => hold(page, row(page, name), button(page, '删除该聊天'))

test('an answer raises its row, the count and the badge; reading it clears exactly these', async ({
  open,
  service,
}) => {
  const user = await open({ user: 15, path: TAB })
  const listener = await open({ user: 2009, path: chatOf(2009, 15, 904) })
  await expect.poll(service.connections).toHaveLength(2)
  await expect.poll(() => names(user)).toEqual(['林知夏', '江沅', '陈叔', '客服小薇'])
  await expect(unread(user)).toHaveText('2')

  await write(listener, '今天也听<b>海浪</b>吗')
  await expect(row(user, '江沅')).toContainText('今天也听<b>海浪</b>吗')
  await expect(row(user, '江沅').getByLabel('1条未读')).toBeVisible()
  await expect(row(user, '江沅').getByText(/^\d\d:\d\d$/)).toBeVisible()
  await expect.poll(() => names(user)).toEqual(['江沅', '林知夏', '陈叔', '客服小薇'])
  await expect(unread(user)).toHaveText('3')

  await row(user, '江沅').tap()
  await expect(messages(user).last()).toContainText('今天也听<b>海浪</b>吗')
  // One more is read as it comes.
  await write(listener, '我在')
  await expect(user.getByText('我在', { exact: true })).toBeVisible()
  await expect(unread(user)).toHaveText('2')
  await button(user, '返回').tap()
  await expect(row(user, '江沅')).toContainText('我在')
  await expect(row(user, '江沅').getByLabel(/未读/)).toHaveCount(0)
  await expect(row(user, '林知夏').getByLabel('2条未读')).toBeVisible()
  await expect(unread(user)).toHaveText('2')
})

test('what came while the connection was down, or another page lay above, is there afterwards', async ({
  open,
  service,
}) => {
  const user = await open({ user: 15, path: TAB })
  const listener = await open({ user: 27, path: chatOf(27, 15) })
  await expect.poll(service.connections).toHaveLength(2)
  await service.control('sockets', { refuse: true, drop: true })
  await write(listener, '断线时写的')
  await expect(listener.getByText('断线时写的')).toBeVisible()
  await expect(row(user, '林知夏')).toContainText('晚一点也行')
  await service.control('sockets', { refuse: false })
  await expect(row(user, '林知夏')).toContainText('断线时写的')
  await expect(row(user, '林知夏').getByLabel('3条未读')).toBeVisible()

  await push(user, 'pages/module_my/about')
  await write(listener, '你不在时写的')
  await expect(unread(user)).toHaveText('4')
  await user.evaluate(() => velqa.pages.back())
  await expect(row(user, '林知夏')).toContainText('你不在时写的')
})

test('a conversation is pinned; several are deleted, though the list moves meanwhile', async ({ open, service }) => {
  const user = await open({ user: 15, path: TAB })
  await openMenu(user, '陈叔')
  await button(user, '置顶该聊天').tap()
  await expect(user.getByText('置顶成功')).toBeVisible()
  await expect.poll(() => names(user)).toEqual(['陈叔', '林知夏', '江沅', '客服小薇'])

  await openMenu(user, '江沅')
  await button(user, '批量删除').tap()
  await button(user, '删除(0)').tap()
  await expect(user.getByText('请选择聊天列表')).toBeVisible()
  await row(user, '江沅').tap()
  await row(user, '林知夏').tap()
  await row(user, '江沅').tap()
  await expect(button(user, '删除(1)')).toBeVisible()

  const listener = await open({ user: 2009, path: chatOf(2009, 15, 904) })
  await write(listener, '早安')
  await expect.poll(() => names(user)).toEqual(['陈叔', '江沅', '林知夏', '客服小薇'])
  await button(user, '删除(1)').tap()
  await button(user, '确认').tap()
  await expect.poll(() => names(user)).toEqual(['陈叔', '江沅', '客服小薇'])
  await expect(unread(user)).toHaveText('1')
  expect(await service.asked('im/Mark/V2_delete')).toEqual([{ mark_id: '903' }])
})

test('all is marked as read at once, and stands there again when that failed', async ({ open, service }) => {
  const user = await open({ user: 15, path: TAB })
  await expect(unread(user)).toHaveText('2')
  await service.control('reply', { path: 'mes/Message/upMessage', status: 500, delay: 1500 })
  await button(user, '一键已读').tap()
  await button(user, '设为已读').tap()
  await expect(unread(user)).toHaveCount(0)
  await expect(unread(user)).toHaveText('2')
  await expect(row(user, '林知夏').getByLabel('2条未读')).toBeVisible()

  await button(user, '设为已读').tap()
  await expect(button(user, '设为已读')).toBeHidden()
  await expect(unread(user)).toHaveCount(0)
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
    [2013, '已离线，提醒我', { sub_type: 'notice', content: '已离线，<b onClick="noOnlineRemind()">提醒我</b>' }],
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
  await expect
    .poll(async () => (await rows(user)).map(([, , preview = '']) => preview).slice(0, kinds.length + 1))
    .toEqual(['', ...kinds.map(([, shown]) => shown)])
})

test('somebody who is not signed in is led to the log-in page, and told why when they come back', async ({ open }) => {
  const page = await open({ path: TAB })
  await expectPage(page, 'pages/login/login')
  await page.evaluate(() => velqa.pages.back())
  await expect(page.getByRole('searchbox')).toHaveCount(0)
  await page.getByText('请登录后查看').tap()
  await expectPage(page, 'pages/login/login')
})
