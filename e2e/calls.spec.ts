import { call, LISTENER, leaveCall, openBoth, talk, USER } from './calling'
import { expect, test } from './fixture'
import { expectSilence, expectToHear } from './hearing'
import { button, setNetwork, stackOf } from './steps'

// Sound takes its time, and a busy machine more of it.
test.describe.configure({ timeout: 60_000 })

const LINE = '网络通话1'

for (const line of [LINE, '网络通话2', '网络通话3'])
  test(`${line}: two people hear each other, pay for the minutes in which they do, and are back where they were`, async ({
    open,
    service,
  }) => {
    await service.control('scene', { set: { minute_ms: 4000 } })
    const { look } = service
    const both = await openBoth(open)
    const { user, listener } = both
    const coins = await look(`people.${USER}.coins`)
    const pages = await Promise.all([user, listener].map(stackOf))

    await talk(both, line)
    await Promise.all([expectToHear(user), expectToHear(listener)])

    // It cannot be switched off in the first seconds.
    await expect(async () => {
      await button(listener, '麦克风已开').click()
      await expect(button(listener, '麦克风已关')).toBeVisible({ timeout: 500 })
    }).toPass()
    await expectSilence(user)
    await expectToHear(listener)

    // Whoever hangs up needs no answer.
    await service.control('reply', { path: '/end', cut: true })
    await button(listener, '挂断').click()
    await leaveCall(listener, '已挂断，通话结束')
    await leaveCall(user, '对方已挂断，通话结束')
    expect(await Promise.all([user, listener].map(stackOf))).toEqual(pages)

    const [{ order_id }] = Object.values<{ order_id: string }>(await look('calls'))
    const { used, minute_price } = await look(`orders.${order_id}`)
    expect(used).toBeGreaterThan(1)
    expect(await look(`people.${USER}.coins`)).toBeCloseTo(coins - used * minute_price)
  })

test('whoever is refused, gives up or finds nobody is told so, and the other phone is silent again', async ({
  open,
  service,
}) => {
  const { user, listener } = await openBoth(open)
  await call(user, LINE)
  // The caller waits in the room.
  await expect(button(user, '扬声器已开')).toBeVisible()
  await button(listener, '拒绝').click()
  await leaveCall(listener, '已拒绝，通话结束')
  await leaveCall(user, '对方现在不方便接听，通话结束')

  await call(user, LINE)
  await expect(button(user, '扬声器已开')).toBeVisible()
  await expect(button(listener, '接听')).toBeVisible()
  await button(user, '取消').click()
  await leaveCall(user, '已取消，通话结束')
  await expect(listener.getByText('对方已取消，通话结束')).toBeVisible()
  await expect(button(listener, '接听')).toBeHidden()

  await service.control('scene', { set: { ring_ms: 3000 } })
  await call(user, LINE)
  await leaveCall(user, '无人应答，通话结束')
  await expect(button(listener, '接听')).toBeHidden()
})

test('a call ends for both when the coins are gone, and when one closes the app', async ({ open, service }) => {
  await service.control('scene', { set: { minute_ms: 3000, people: { [USER]: { coins: 3 } } } })
  const both = await openBoth(open)
  const { user, listener } = both
  await talk(both, LINE)
  await leaveCall(user, '余额不足，通话结束')
  await leaveCall(listener, '对方的通话时长已用完，通话结束')

  await service.control('scene')
  await talk(both, LINE)
  await listener.close()
  await leaveCall(user, '对方已挂断，通话结束')
  await expect.poll(() => service.look(`people.${LISTENER}.listener.status`)).not.toBe(3)
})

test('a call outlives 20 seconds without a network, and no longer time', async ({ open, service }) => {
  const both = await openBoth(open)
  const { user, listener } = both
  await talk(both, LINE)

  await user.clock.install()
  await setNetwork(user, 'none')
  await expect(user.getByText('当前网络已断开')).toBeVisible()
  await expectSilence(listener)
  await user.clock.fastForward(20_000)
  await setNetwork(user, 'wifi')
  await expect(user.getByText('当前网络已断开')).toBeHidden()
  await user.clock.fastForward(5000)
  await Promise.all([expectToHear(user), expectToHear(listener)])

  await service.control('scene', { set: { away_ms: 1000 } })
  await setNetwork(user, 'none')
  await user.clock.fastForward(31_000)
  await leaveCall(user, '网络已断开')
  await leaveCall(listener, '对方网络已断开，通话结束')
})
