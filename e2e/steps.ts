import type { Locator, Page } from '@playwright/test'
import type { PagePath } from '../src/common/routes'
import type { Arrival } from '../src/platform/vendors/push/double'
import { expect, type Service } from './fixture'

// What people do on many roads. Things are found as by somebody who has the screen read out: by role and name.

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/** Not on a page beneath, or on one that is on its way out. */
const inUse = (page: Page) => page.locator(':not([inert] *, [aria-hidden=true] *)')
export const field = (page: Page, name: string) => page.getByPlaceholder(name).and(inUse(page))
/** What nobody can change, such as choices that are on their way to the service. */
export const held = (page: Page) => page.locator('[inert]')
/** An entry of a list, such as a conversation. */
export const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })
export const title = (page: Page) => page.getByRole('heading', { level: 1 })
export const tab = (page: Page, name: string) => page.getByRole('navigation').getByRole('button', { name })
/** The number on the messages tab, also while another page lies above. */
export const unread = (page: Page) =>
  page.getByRole('button', { name: /消息$/, includeHidden: true }).getByLabel(/未读/)

/** Opens a page by the app's own way, as a button somewhere would. */
export const push = (page: Page, path: string) => page.evaluate((path) => velqa.pages.push(`/${path}`), path)
export const stackOf = (page: Page) => page.evaluate(() => velqa.pages.stack.map(({ url }) => url))
export const queryOf = (page: Page) => page.evaluate(() => velqa.pages.top?.query)
export const expectPage = (page: Page, path: PagePath) =>
  expect.poll(() => page.evaluate(() => velqa.pages.top?.path)).toBe(path)

/** Somebody answers a call, or looks something up, and comes back. */
export const lookAway = (page: Page) =>
  page.evaluate(() => {
    velqa.app('background')
    velqa.app('foreground')
  })

export const setNetwork = (page: Page, network: 'none' | 'wifi') =>
  page.evaluate((network) => void velqa.device({ network }), network)

/** As after a yes to the phone's question. */
export const allowMicrophone = (page: Page) =>
  page.evaluate(() => void velqa.device({ permissions: { microphone: 'granted' } }))

/** The second tap falls on whatever stands there as soon as the first one has led to another page. */
export async function tapTwice(thing: Locator) {
  await thing.click({ trial: true })
  await thing.evaluate(async (element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    const tap = () =>
      document
        .elementFromPoint(x + width / 2, y + height / 2)
        ?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
    const before = velqa.pages.top?.id
    tap()
    while (velqa.pages.top?.id === before) await new Promise(requestAnimationFrame)
    tap()
  })
}

/** Where something stands once nothing has moved it for a while. Two looks at once would fall into the same frame. */
export async function placeOf(thing: Locator) {
  let place: Awaited<ReturnType<Locator['boundingBox']>> | undefined
  await expect(async () => {
    const before = place
    place = await thing.boundingBox()
    expect(place).toEqual(before)
  }).toPass({ intervals: [200] })
  return place
}

/** Taps what asks for a picture, and chooses one: what the screen shows, unless it has to be a certain one. */
export async function choosePicture(page: Page, thing: Locator, file: { mimeType?: string; buffer?: Buffer } = {}) {
  const chooser = page.waitForEvent('filechooser')
  await thing.click()
  const { mimeType = 'image/png', buffer = await page.screenshot() } = file
  await (await chooser).setFiles({ name: mimeType.replace('image/', 'photo.'), mimeType, buffer })
}

/** The phone gets a notification as soon as the app listens. */
export const notify = (page: Page, arrival: Arrival) =>
  expect(() => page.evaluate((arrival) => velqa.push(arrival), arrival)).toPass()

/** Rests a finger on something until something shows. The mouse does the same and can be lifted in time. */
export async function hold(page: Page, thing: Locator, until: Locator) {
  await thing.hover()
  await page.mouse.down()
  await expect(until).toBeVisible()
  await page.mouse.up()
}

// Log-in

export const agree = (page: Page) => page.getByText('阅读并同意').and(inUse(page)).click()
/** The id of whoever is signed in. */
export const signedIn = (page: Page) => page.evaluate(() => velqa.storage.token && velqa.user.userinfo.id)

/** Has a code sent to this phone and fills it in. */
export async function enterCode(page: Page, { control }: Pick<Service, 'control'>, phone: string) {
  await field(page, '请输入手机号').fill(phone)
  await button(page, '获取验证码').click()
  await expect(page.getByRole('button', { name: /^\d+ 秒后重试$/ })).toBeVisible()
  await field(page, '请输入验证码').fill((await control('code', { phone })).code)
}

export async function enterPassword(page: Page, phone: string, password: string) {
  await button(page, '用户密码登入').click()
  await field(page, '请输入手机号').fill(phone)
  await field(page, '请输入密码').fill(password)
  await agree(page)
  await button(page, '登录/注册').click()
}

// Chat

/** The page on which one person writes to another; `id` is their conversation's. */
export const chatOf = (own: number, partner: number, id = 903) =>
  `pages/module_utterance/chat?param=${encodeURIComponent(`/chat/${own}/${partner}/${id}`)}&layer=1`

export const input = (page: Page) => page.getByLabel('输入消息').and(inUse(page))

export async function write(page: Page, text: string) {
  await input(page).fill(text)
  await button(page, '发送').tap()
}

export const messages = (page: Page) => page.getByRole('log').getByRole('article').and(inUse(page))

/** Every message as it reads: "我: 在吗". */
export const said = (page: Page) =>
  messages(page).evaluateAll((entries) =>
    entries.flatMap((entry) => {
      const time = entry.querySelector('time')?.textContent ?? ''
      const words = entry.textContent.slice(time.length).replace(/(已|未)读$/, '')
      return entry.ariaLabel ? [`${entry.ariaLabel}: ${words.trim() || '[图片]'}`] : []
    }),
  )

/** Speaks until the recorder has heard a second of it: less is not sent. */
export const speak = (page: Page) => hold(page, page.getByText('按住 说话'), page.getByText(/^00:0[1-9]$/))

// What listeners tell of themselves

/** The shortest that is taken lasts 15 s. It still has to be sent. */
export async function recordSignature(page: Page) {
  await button(page, '去录制').tap()
  await page.getByLabel('长按开始录音', { exact: true }).hover()
  await page.mouse.down()
  await expect(page.getByText(/^(1[5-9]|[2-5]\d)″$/)).toBeVisible({ timeout: 40_000 })
  await page.mouse.up()
}
