/*
 * Times three steps of matching a user with a listener, across two windows. Each measurement opens
 * both pages anew, brings them to the step before the one in question, then taps in one window and
 * waits for the result in the other or the same. Both moments are read inside the pages, so the
 * figure leaves out the way between this script and the browser.
 */
import type { Browser, Page } from '@playwright/test'
import type { Row } from './bench'

const LIMIT_MS = 600

/** Half of each is a pause on purpose: frames settle, and a tap can be thought over. */
export const matchingRows: Row[] = [
  {
    what: 'a request for a talk, from the tap to the hall of a listener',
    unit: 'ms',
    limit: LIMIT_MS,
    measure: (window) =>
      withHall(window, async (user, hall) => {
        // Begins to look before the tap; begun afterwards, it could find a quick answer late and
        // report too long a time.
        const shown = whenSeen(hall, '立即报名')
        const tapped = await tap(user, '发单')
        return (await shown) - tapped
      }),
  },
  {
    what: 'a sign-up, from the tap to the screen of the user',
    unit: 'ms',
    limit: LIMIT_MS,
    measure: (window) =>
      withHall(window, async (user, hall) => {
        await ask(user, hall)
        const shown = whenSeen(user, '位倾听师报名')
        const tapped = await tap(hall, '立即报名')
        return (await shown) - tapped
      }),
  },
  {
    what: 'a chosen listener, from the tap to the open chat',
    unit: 'ms',
    limit: LIMIT_MS,
    measure: (window) =>
      withHall(window, async (user, hall) => {
        await ask(user, hall)
        await tap(hall, '立即报名')
        await whenSeen(user, '位倾听师报名')
        const shown = whenSeen(user, '', '[aria-label=输入消息]')
        const tapped = await tap(user, '立即通话')
        return (await shown) - tapped
      }),
  },
]

/** In a fresh world, with the form before the user and the hall before a listener. */
async function withHall(
  { page: user, url }: { page: Page; url: string },
  run: (user: Page, hall: Page) => Promise<number>,
) {
  await fetch(`${url}/control/scene`, { method: 'POST', body: '{}' })
  // A page opened from the browser gets its own context, so the listener shares no storage with
  // the user.
  const hall = await (user.context().browser() as Browser).newPage()
  await hall.goto(`${url}/?user=27&as=web#/pages/module_home/matching/orderHall`)
  await user.goto(`${url}/?user=15&as=web#/pages/module_home/matching/releaseOrder`)
  await user.getByRole('button', { name: '发单' }).waitFor()
  await user.waitForTimeout(500)
  // The hall is closed even when a step fails; the user's page stays open for the caller, who owns
  // it.
  return run(user, hall).finally(() => hall.close())
}

async function ask(user: Page, hall: Page) {
  await tap(user, '发单')
  // Both windows must have caught up before the next tap, or its time would include the rest of
  // this step.
  await Promise.all([whenSeen(user, '正在为您连线'), whenSeen(hall, '立即报名')])
  await user.waitForTimeout(500)
}

/** When the text stands on the page, by the clock that all windows share. */
const whenSeen = (page: Page, text: string, place = 'body') =>
  page.evaluate(
    ([text, place]) =>
      new Promise<number>((resolve) => {
        const search = setInterval(() => {
          if (!document.querySelector(place)?.textContent.includes(text)) return
          clearInterval(search)
          // The frame callback runs before painting; the timer inside it lets the browser draw
          // first, so the time includes the drawing.
          requestAnimationFrame(() => setTimeout(() => resolve(Date.now())))
        }, 1)
      }),
    [text, place],
  )

const tap = (page: Page, name: string) =>
  page
    .getByRole('button', { name, exact: true })
    .first()
    .evaluate((button: HTMLElement) => {
      const tapped = Date.now()
      button.click()
      return tapped
    })
