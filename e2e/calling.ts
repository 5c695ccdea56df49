import type { Page } from '@playwright/test'
import { expect } from './fixture'
import { listenIn } from './hearing'
import { button, chatOf } from './steps'

export const USER = 15
export const LISTENER = 27

type Open = (window: { user: number; as: 'web'; path?: string }) => Promise<Page>

/** A user with the chat of a listener, who looks at something else. What each hears can be measured. */
export async function openBoth(open: Open) {
  const [user, listener] = await Promise.all([
    open({ user: USER, as: 'web', path: chatOf(USER, LISTENER) }),
    open({ user: LISTENER, as: 'web' }),
  ])
  await Promise.all([user, listener].map(listenIn))
  return { user, listener }
}

/** Calls the partner of the open chat over one of the lines that the box offers. */
export async function call(page: Page, line: string) {
  await page.getByRole('button', { name: /^(立即通话|免费通话)/ }).click()
  await button(page, line).click()
  await button(page, '拨打').click()
}

/** Until both are connected. */
export async function talk({ user, listener }: { user: Page; listener: Page }, line: string) {
  await call(user, line)
  await button(listener, '接听').click()
  for (const page of [user, listener]) await expect(page.getByText('通话中', { exact: true })).toBeVisible()
}

/** Reads why the call has ended, and is back where it began. */
export async function leaveCall(page: Page, why: string) {
  await expect(page.getByRole('alertdialog')).toContainText(why)
  await button(page, '确定').click()
  await expect.poll(() => page.evaluate(() => velqa.pages.top?.path)).not.toMatch(/call|room/i)
}
