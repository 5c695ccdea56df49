import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { expectToHear, listenIn } from './hearing'
import { button, chatOf, expectPage } from './steps'

const CHAT = 'pages/module_utterance/chat'

// Sound takes its time, and a busy machine more of it.
test.describe.configure({ timeout: 60_000 })

async function call(user: Page) {
  await button(user, '立即通话').tap()
  await expect(user.getByText('通话计费￥2/分钟')).toBeVisible()
  await button(user, '拨打').tap()
  await expect(user.getByText('等待对方接受邀请...')).toBeVisible()
}

/** What has ended the call is told, and one is back where one was. */
async function expectEnd(page: Page, text: string, path: typeof CHAT | 'pages/home/home') {
  await expect(page.getByRole('alertdialog')).toContainText(text)
  await button(page, '确定').tap()
  await expectPage(page, path)
}

test('a user calls from the chat, the listener answers, both talk, and each is back where they were', async ({
  open,
  service,
}) => {
  const listener = await open({ user: 27, as: 'web' })
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  for (const page of [user, listener]) await listenIn(page)
  await expect.poll(service.connections).toHaveLength(2)
  await call(user)
  await expect(listener.getByText('邀请你进行语音通话...')).toBeVisible()
  await expect(listener.getByRole('heading', { name: '晚风' })).toBeVisible()

  await button(listener, '接听').tap()
  for (const page of [user, listener]) await expect(page.getByText('通话中', { exact: true })).toBeVisible()
  await Promise.all([expectToHear(user), expectToHear(listener)])
  await button(user, '挂断').tap()
  await Promise.all([
    expectEnd(user, '已挂断，通话结束', CHAT),
    expectEnd(listener, '对方已挂断，通话结束', 'pages/home/home'),
  ])
  // One minute has begun.
  await expect.poll(async () => (await service.control('world', { path: 'people.15.coins' })).value).toBe(98)
  await expect(button(user, '拨打')).toHaveCount(0)
})

test('who is refused, or not heard, is told so and is in the chat again; the phone of the other is quiet', async ({
  open,
  service,
}) => {
  await service.control('scene', { set: { ring_ms: 6000 } })
  const listener = await open({ user: 27, as: 'web' })
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await expect.poll(service.connections).toHaveLength(2)
  await call(user)
  // The line stands as soon as one hears it ring.
  const inRoom = async () => (await service.control('world', { path: 'calls' })).value
  await expect.poll(async () => JSON.stringify(await inRoom())).toContain('here')
  await button(listener, '拒绝').tap()
  await Promise.all([
    expectEnd(user, '对方现在不方便接听，通话结束', CHAT),
    expectEnd(listener, '已拒绝，通话结束', 'pages/home/home'),
  ])

  await call(user)
  await expect(button(listener, '接听')).toBeVisible()
  await expectEnd(user, '无人应答，通话结束', CHAT)
  await expectPage(listener, 'pages/home/home')
  const { value: orders } = await service.control('world', { path: 'orders' })
  expect(Object.values(orders).filter((order) => (order as { minute_price?: number }).minute_price)).toHaveLength(1)
  expect((await service.control('world', { path: 'people.15.coins' })).value).toBe(100)
})

test('whoever is in a call is not rung again: the caller hears it and stays in the chat', async ({ open, service }) => {
  const listener = await open({ user: 27, as: 'web' })
  const first = await open({ user: 15, as: 'web', path: chatOf(15, 27) })
  await expect.poll(service.connections).toHaveLength(2)
  await call(first)
  await expect(button(listener, '接听')).toBeVisible()

  const second = await open({ user: 1001, as: 'web' })
  await second.evaluate(async () => {
    const reply = await velqa.user.chatVerify(27)
    if (reply) velqa.pages.push('/pages/module_utterance/chat', { param: reply.data?.url, layer: 2 })
  })
  await button(second, '拨打').tap()
  await expect(second.getByText('对方正在通话中，请稍后再拨')).toBeVisible()
  await expect(button(second, '拨打')).toHaveCount(0)
  await expectPage(second, CHAT)
  await expectPage(listener, 'pages/module_utterance/call')
})
