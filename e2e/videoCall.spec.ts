import type { Page } from '@playwright/test'
import { call, leaveCall, openBoth, USER } from './calling'
import { expect, test } from './fixture'
import { expectToHear } from './hearing'
import { button, stackOf } from './steps'

// Sound and pictures take their time, and a busy machine more of it.
test.describe.configure({ timeout: 60_000 })

/** How wide a picture is that really runs, 0 while there is none. */
const widthOf = (page: Page, name: string) =>
  button(page, name).evaluate((place) => {
    const screen = place.querySelector('video')
    return screen?.videoWidth && !screen.paused ? screen.clientWidth : 0
  })

test('two people see and hear each other, swap the pictures, and are back where they were', async ({
  open,
  service,
}) => {
  await service.control('scene', { name: 'ordered' })
  const { look } = service
  const { user, listener } = await openBoth(open)
  const coins = await look(`people.${USER}.coins`)
  const pages = await Promise.all([user, listener].map(stackOf))

  await user.getByRole('button', { name: /通话$/ }).first().click()
  await user.getByRole('dialog').getByRole('button', { name: '视频通话' }).click()
  await button(user, '拨打').click()
  // Whoever is called sees how they will be seen.
  await expect(button(listener, '接听')).toBeVisible()
  await expect.poll(() => widthOf(listener, '我的画面')).toBe(375)
  await button(listener, '接听').click()

  for (const page of [user, listener]) {
    await expect.poll(() => widthOf(page, '对方画面')).toBeGreaterThan(0)
    expect(await widthOf(page, '对方画面')).toBeLessThan(200)
  }
  await Promise.all([expectToHear(user), expectToHear(listener)])
  await button(user, '对方画面').click()
  await expect.poll(() => widthOf(user, '对方画面')).toBe(375)
  expect(await widthOf(user, '我的画面')).toBeLessThan(200)

  await button(listener, '摄像头已开').click()
  await expect.poll(() => widthOf(user, '对方画面')).toBe(0)
  await expectToHear(user)

  await button(user, '挂断').click()
  await leaveCall(user, '已挂断，通话结束')
  await leaveCall(listener, '对方已挂断，通话结束')
  expect(await Promise.all([user, listener].map(stackOf))).toEqual(pages)

  const [{ order_id }] = Object.values<{ order_id: string }>(await look('calls'))
  expect((await look(`orders.${order_id}`)).used).toBe(1)
  expect(await look(`people.${USER}.coins`)).toBe(coins)
})

test('the call pages for browsers ask to keep the screen on, and carry the same call', async ({ open }) => {
  const { user, listener } = await openBoth(open)
  await call(user, '网络通话1')
  await expect(button(listener, '接听')).toBeVisible()
  await user.evaluate(() => void velqa.pages.replace('/pages/module_utterance/callh5'))
  await expect(user.getByRole('alertdialog')).toContainText('息屏会导致通话异常或中断')
  await button(user, '确定').click()
  await button(listener, '接听').click()
  await Promise.all([expectToHear(user), expectToHear(listener)])

  await button(listener, '挂断').click()
  await leaveCall(listener, '已挂断，通话结束')
  await leaveCall(user, '对方已挂断，通话结束')
})
