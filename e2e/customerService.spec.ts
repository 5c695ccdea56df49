import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { allowMicrophone, button, chatOf, expectPage, hold, input, messages, row, said, speak, write } from './steps'

const GREETING = '您好，这里是官方客服，每天 9:00 至次日 2:00 在线。'

/** Scrolls up by a screen, and tells by how much a message then moves on its own. */
async function readBack(page: Page) {
  return page.getByRole('log').evaluate(async (log) => {
    const area = log.parentElement as HTMLElement
    const frame = () => new Promise((done) => requestAnimationFrame(done))
    area.scrollTop -= area.clientHeight * 0.7
    await frame()
    const edge = area.getBoundingClientRect().top
    const row = [...log.querySelectorAll('article')].find(
      (one) => one.getBoundingClientRect().top > edge,
    ) as HTMLElement
    const place = row.getBoundingClientRect().top
    let moved = 0
    for (let frames = 0; frames < 20; frames++) {
      await frame()
      moved = Math.max(moved, Math.abs(row.getBoundingClientRect().top - place))
    }
    return moved
  })
}

test('an iPhone and the customer service write, quote, speak and recall; the iPhone reads back to the first word without a jump', async ({
  open,
  service,
}) => {
  test.setTimeout(60_000)
  const user = await open({ user: 15, as: 'ios', path: 'pages/recommended/recommended' })
  const helper = await open({ user: 22, as: 'web', path: chatOf(22, 15, 908) })
  await button(user, '客服').tap()
  await expectPage(user, 'pages/module_utterance/chat_kefu')
  await expect(messages(user).last()).toContainText('还有什么需要，随时叫我。')
  await expect(messages(user).last()).toBeInViewport()
  await expect.poll(service.connections).toHaveLength(2)

  await write(user, '通话可以开发票吗')
  await expect(helper.getByText('通话可以开发票吗')).toBeInViewport()
  await hold(helper, messages(helper).last().getByText('通话可以开发票吗'), button(helper, '引用'))
  await button(helper, '引用').tap()
  await write(helper, '可以的，在“我的”里申请')
  await expect(messages(user).last()).toContainText('晚风：通话可以开发票吗')
  await expect(messages(user).last()).toBeInViewport()

  await allowMicrophone(user)
  await button(user, '语音').tap()
  await speak(user)
  const note = messages(helper)
    .last()
    .getByRole('button', { name: /^语音，\d秒$/ })
  await expect(note).toBeInViewport()
  await note.tap()
  await expect(note).toHaveAttribute('aria-pressed', 'true')
  await button(user, '键盘').tap()

  await write(user, '发错了')
  await expect(helper.getByText('发错了')).toBeVisible()
  await hold(user, messages(user).last().getByText('发错了'), button(user, '撤回'))
  await expect(button(user, '举报')).toHaveCount(0)
  await button(user, '撤回').tap()
  await expect(user.getByText('发错了')).toHaveCount(0)
  await expect(helper.getByText('晚风撤回一条消息')).toBeVisible()
  expect((await said(user)).at(-1)).toMatch(/^我: \d″$/)

  // All of it is there, from the greetings that are meant for users.
  let moved = 0
  await expect(async () => {
    moved = Math.max(moved, await readBack(user))
    await expect(user.getByText(GREETING)).toBeInViewport({ timeout: 1 })
  }).toPass()
  expect(moved).toBeLessThan(2)
  await expect(user.getByText(/^订单、充值、通话遇到问题/)).toBeVisible()
  await expect(user.getByText(/^老师您好/)).toHaveCount(0)

  // The other door leads to the same words.
  await input(user).fill('还有一个问题')
  await button(user, '返回').tap()
  await row(user, '客服小薇').getByRole('button').tap()
  await expectPage(user, 'pages/module_utterance/chat')
  await expect(input(user)).toHaveValue('还有一个问题')
  await expect(messages(user).filter({ hasText: '可以的，在“我的”里申请' })).toBeInViewport()
})

test('the customer service is called from its chat', async ({ open, service }) => {
  const user = await open({ user: 15, as: 'web', path: chatOf(15, 22, 908).replace('/chat?', '/chat_kefu?') })
  const helper = await open({ user: 22, as: 'web' })
  await expect.poll(service.connections).toHaveLength(2)
  await button(user, '立即通话').tap()
  await button(user, '拨打').tap()
  await button(helper, '接听').tap()
  for (const page of [user, helper]) await expect(page.getByText('通话中', { exact: true })).toBeVisible()
})
