import { call, LISTENER, leaveCall, openBoth, USER } from './calling'
import { expect, test } from './fixture'
import { allowMicrophone, button, chatOf, expectPage } from './steps'

const LINE = '网络通话1'

// Three phones, or a payment before the call.
test.describe.configure({ timeout: 60_000 })

test('whoever is in a call is not rung again: the next caller hears it and stays in the chat', async ({
  open,
  service,
}) => {
  const { user, listener } = await openBoth(open)
  await expect.poll(service.connections).toHaveLength(2)
  await call(user, LINE)
  await expect(button(listener, '接听')).toBeVisible()

  const other = await open({ user: 1001, as: 'web' })
  await other.evaluate(async (id) => {
    const reply = await velqa.user.chatVerify(id)
    if (reply) velqa.pages.push('/pages/module_utterance/chat', { param: reply.data?.url, layer: 2 })
  }, LISTENER)
  await button(other, '拨打').click()
  await expect(other.getByText('对方正在通话中，请稍后再拨')).toBeVisible()
  await expect(button(other, '拨打')).toHaveCount(0)
  await expectPage(other, 'pages/module_utterance/chat')
  await expect(button(listener, '接听')).toBeVisible()
})

test('who lacks coins for a minute buys some in the box, and the listener’s phone rings', async ({ open, service }) => {
  await service.control('scene', { set: { people: { [USER]: { coins: 1 } } } })
  const listener = await open({ user: LISTENER, as: 'web' })
  const user = await open({ user: USER, path: chatOf(USER, LISTENER).replace('layer=1', 'layer=2') })
  await allowMicrophone(user)
  await expect(user.getByText('通话计费￥2/分钟')).toBeVisible()
  await button(user, '拨打').click()
  await button(user, '确定').click()
  await expect(user.getByText('余额不够通话1分钟，请先充值')).toBeVisible()
  await button(user, '前往充值').click()
  await button(user, '确认支付').click()
  await button(user, '付款').click()
  await expect(user.getByText(/Velqa豆余额：\d{2,}/)).toBeVisible()
  await button(user, '拨打').click()
  await button(listener, '拒绝').click()
  await leaveCall(listener, '已拒绝，通话结束')
})
