import { expect, test } from './people'
import { title } from './steps'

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
