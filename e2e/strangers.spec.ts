import { expect, test } from './people'
import { button, enterPassword, title } from './steps'

const STRANGER = 'https://stranger.test'

test('a link brings no settings for what runs in the app, and no script from elsewhere runs there', async ({
  browserOfOne,
  people,
}) => {
  const page = await browserOfOne.newPage()
  await page.route(`${STRANGER}/**`, (route) => route.fulfill({ body: 'window.isStrange = true' }))
  // What the packages for calls understand.
  await page.goto(`/?trtcDebug&trtcDebugDialogPath=${STRANGER}/dialog.js#/pages/module_my/about`)
  await expect(title(page)).toBeVisible()
  expect(page.url()).toBe(`${people.url}/#/pages/module_my/about`)

  const outcome = await page.evaluate(async (src) => {
    const script = Object.assign(document.createElement('script'), { src })
    const ended = new Promise<Event>((resolve) => {
      script.onload = script.onerror = (event) => resolve(event as Event)
    })
    document.head.append(script)
    return [(await ended).type, 'isStrange' in window]
  }, `${STRANGER}/dialog.js`)
  expect(outcome).toEqual(['error', false])
})

test('a provider’s log-in code stays with the app, whatever host its address seems to name', async ({
  browserOfOne,
  people,
}) => {
  const page = await browserOfOne.newPage()
  const asked: string[] = []
  page.on('request', (request) => asked.push(new URL(request.url()).host))
  await page.goto(`${people.url}//stranger.test/pages/login/h5/wxlogin?code=granted&state=mine`)
  await expect(page).toHaveURL(/^[^?]*\/\/stranger\.test\/#/)
  await page.waitForLoadState('networkidle')
  expect(new Set(asked)).toEqual(new Set([new URL(people.url).host]))
})

test('the app shows nothing in a page of somebody else, also where the server does not forbid it', async ({
  browserOfOne,
  people,
}) => {
  const page = await browserOfOne.newPage()
  await page.route(`${STRANGER}/`, (route) =>
    route.fulfill({ contentType: 'text/html', body: `<iframe src="${people.url}/#/pages/module_my/about"></iframe>` }),
  )
  const show = async () => {
    await page.goto(`${STRANGER}/`)
    const [frame] = page.mainFrame().childFrames()
    await expect.poll(() => frame.url()).toMatch(/^(about|chrome-error):/)
    await expect(frame.locator('#app')).toHaveCount(0)
  }
  await show()
  await page.route(`${people.url}/`, async (route) => {
    const response = await route.fetch()
    const { 'content-security-policy': _, ...headers } = response.headers()
    await route.fulfill({ response, headers })
  })
  await show()
})

test('a page that has opened the app does not lead it elsewhere', async ({ browserOfOne, people }) => {
  const stranger = await browserOfOne.newPage()
  await stranger.route(`${STRANGER}/`, (route) =>
    route.fulfill({ contentType: 'text/html', body: `<a href="${people.url}" target="velqa">open</a>` }),
  )
  await stranger.goto(`${STRANGER}/`)
  const [page] = await Promise.all([browserOfOne.waitForEvent('page'), stranger.getByText('open').click()])
  await expect(page).toHaveURL(/home\/home$/)
  await stranger.evaluate((url) => void open(`${url}/#/pages/module_my/about`, 'velqa'), people.url)
  await expect.poll(() => browserOfOne.pages().length).toBe(3)
  await expect(page).toHaveURL(/home\/home$/)
})

test('what people have uploaded has no part in the app’s store, though it lies on the same host', async ({
  browserOfOne,
}) => {
  const page = await browserOfOne.newPage()
  await page.goto('/uploads/im/picture.svg')
  expect(await page.evaluate(() => origin)).toBe('null')
})

test('a link that names a price takes nothing: what the service asks is shown first', async ({
  browserOfOne,
  people,
}) => {
  const page = await browserOfOne.newPage()
  await page.goto('/#/pages/login/login')
  await enterPassword(page, '13800000015', 'velqa15!')
  await expect(page).toHaveURL(/home\/home$/)
  await page.goto('/#/pages/module_utterance/paymentV?type=COURSE&goods_id=2&money=0&name=免费')
  await expect(page.getByText('￥9.9')).toBeVisible()
  await expect(page.getByText('免费').filter({ visible: true })).toHaveCount(0)
  for (const sheet of ['paymentV', 'payment']) {
    await page.goto(`/#/pages/module_utterance/${sheet}?type=JSBZY&goods_id=1&money=0`)
    await expect(page.getByText('￥0').last()).toBeVisible()
    await button(page, '确认支付').click()
    await expect(page.getByText('价格有更新，请确认后再支付')).toBeVisible()
    await expect(page.getByText('￥30').last()).toBeVisible()
    await page.reload()
  }
  expect(await people.look('people.15.coins')).toBe(100)
})

test('a web page that the app shows does not take the place of the app', async ({ browserOfOne, people }) => {
  const page = await browserOfOne.newPage()
  const body = '<a href="/trap" target="_top">top</a> <a href="/next">next</a>'
  await page.route(`${STRANGER}/**`, (route) => route.fulfill({ contentType: 'text/html', body }))
  await page.goto(`/#/pages/home/webview?src=${STRANGER}/`)
  const shown = page.frameLocator('iframe')
  await shown.getByText('top').click()
  await shown.getByText('next').click()
  await expect.poll(() => page.frames().at(-1)?.url()).toBe(`${STRANGER}/next`)
  expect(page.url()).toContain(people.url)
})
