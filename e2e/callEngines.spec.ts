import type { Page } from '@playwright/test'
import type { CallEngine, CallListeners, CallVendor } from '../src/platform/vendors/callEngines'
import { expect, test } from './fixture'
import { expectSilence, expectToHear, listenIn } from './hearing'
import { allowMicrophone, setNetwork } from './steps'

/** What the pages of this file hold besides the app. */
declare global {
  var engine: CallEngine
  /** What the engine has told so far: its name, then what came with it. */
  var told: unknown[][]
}

const vendors = ['netease', 'qiniu', 'tencent'] as const

/** An engine of its own in this window, with nothing of the app above it. */
async function create(page: Page, vendor: CallVendor) {
  await listenIn(page)
  await page.evaluate(async (vendor) => {
    globalThis.told = []
    const listeners = new Proxy({} as CallListeners, {
      get: (_, name) => name !== 'then' && ((...data: unknown[]) => told.push([name, ...data])),
    })
    const engine = await velqa.callEngines.create(vendor, {}, listeners)
    if (!engine) throw new Error(`There is no engine of ${vendor}`)
    globalThis.engine = engine
  }, vendor)
}

const join = (page: Page, id: string, room = '夜谈/1') =>
  page.evaluate((entry) => engine.join(entry), { room, id, token: '', isVideo: false })

const heardFrom = (page: Page, name: keyof CallListeners) =>
  page.evaluate((name) => told.flatMap(([told, ...data]) => (told === name ? [data] : [])), name)

/** Draws somebody, or oneself, over the app: resolves once a picture is there. */
const seePicture = (page: Page, person?: string) =>
  page.evaluate(async (person) => {
    engine.draw(document.body, person)
    const screen = document.body.lastElementChild as HTMLVideoElement
    while (!screen.videoWidth) await new Promise((resolve) => setTimeout(resolve, 50))
  }, person)

// Sound takes its time, and a busy machine more of it.
test.describe.configure({ timeout: 60_000 })

for (const vendor of vendors)
  test(`${vendor}: two windows hear and see each other`, async ({ open }) => {
    const [user, listener] = await Promise.all([open({ as: 'web' }), open({ as: 'web' })])
    for (const page of [user, listener]) await create(page, vendor)
    expect(await listener.evaluate(() => engine.setCamera(true))).toBe(true)
    await seePicture(listener)

    expect([await join(user, '15'), await join(listener, '27')]).toEqual([true, true])
    await Promise.all([expectToHear(user), expectToHear(listener)])
    expect([await heardFrom(user, 'personCame'), await heardFrom(listener, 'personCame')]).toEqual([[['27']], [['15']]])

    expect(await listener.evaluate(() => engine.setMicrophone(false))).toBe(false)
    await Promise.all([expectSilence(user), expectToHear(listener)])
    await listener.evaluate(() => engine.playSound('/static/2025/07/15/lastMinVoice.mp3'))
    await expectToHear(user)
    expect(await heardFrom(listener, 'sound')).toContainEqual(['started'])

    await seePicture(user, '27')
    expect(await listener.evaluate(() => engine.setCamera(false))).toBe(false)
    await expect
      .poll(() => heardFrom(user, 'picture'))
      .toEqual([
        ['27', true],
        ['27', false],
      ])

    await listener.evaluate(() => engine.sendMessage('123456', '15'))
    await listener.evaluate(() => engine.leave())
    await expect.poll(() => heardFrom(user, 'personWent')).toEqual([['27', 'left']])
    expect(await heardFrom(user, 'message')).toEqual([['123456', '27']])
  })

test('a lost network is told and mended; a closed window is out at once; nobody is in by two windows', async ({
  open,
}) => {
  const [user, listener] = await Promise.all([open({ as: 'web' }), open({ as: 'web' })])
  for (const page of [user, listener]) await create(page, 'qiniu')
  await join(user, '15')
  await join(listener, '27')
  await expectToHear(user)

  await setNetwork(listener, 'none')
  await expectSilence(user)
  expect(await listener.evaluate(() => engine.setCamera(true))).toBe(true)
  await setNetwork(listener, 'wifi')
  await seePicture(user, '27')
  await Promise.all([expectToHear(user), expectToHear(listener)])
  expect(await heardFrom(listener, 'connection')).toEqual([['lost'], ['back']])
  expect([await heardFrom(user, 'personWent'), (await heardFrom(user, 'personCame')).length]).toEqual([[], 1])

  await listener.close()
  await expect.poll(() => heardFrom(user, 'personWent')).toEqual([['27', 'left']])

  const other = await open({ as: 'web' })
  await create(other, 'qiniu')
  await join(other, '15')
  await expect.poll(() => heardFrom(user, 'connection')).toEqual([['ended', 'KICKED_OUT']])
})

test('no microphone outlives the call, and without the right to one people are in the room, unheard', async ({
  open,
}) => {
  const page = await open({ as: 'android' })
  await create(page, 'netease')
  expect(await join(page, '15')).toBe(false)
  expect(await page.evaluate(() => engine.setMicrophone(true))).toBe(false)
  await allowMicrophone(page)
  expect(await page.evaluate(() => engine.setMicrophone(true))).toBe(true)
  await page.evaluate(() => engine.leave())

  const states = await page.evaluate(async () => {
    const microphones: MediaStreamTrack[] = []
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)
    navigator.mediaDevices.getUserMedia = async (kind) => {
      const stream = await open(kind)
      microphones.push(...stream.getTracks())
      return stream
    }
    const entry = { room: '夜谈/2', id: '15', token: '', isVideo: false }
    const late = engine.join(entry).catch(() => 'left')
    await engine.leave()
    const outcomes = [await late, await engine.join(entry)]
    await engine.destroy()
    await engine.leave()
    outcomes.push(await engine.join(entry).catch(() => 'over'))
    return [outcomes, microphones.map(({ readyState }) => readyState)]
  })
  expect(states).toEqual([['left', true, 'over'], ['ended']])
})
