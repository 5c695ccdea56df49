import type { Page } from '@playwright/test'
import { expect, test } from './fixture'
import { setNetwork } from './steps'

/** So often a phone without a connection tries again. */
const RETRY_MS = 2000

declare global {
  /** What a window has been told. */
  var heard: unknown[]
}

test('two people hear each other, and have one connection each after the service was away', async ({
  open,
  service,
}) => {
  const connected = async () => (await service.connections()).map(({ id }) => id).sort()
  const [user, listener] = [await open({ user: 15 }), await open({ user: 27 })]
  await expect.poll(connected).toEqual([15, 27])
  const phones = [user, listener]
  for (const { clock } of phones) await clock.install()

  await listener.evaluate(async () => {
    await velqa.pages.push('/pages/module_utterance/chat')
    velqa.user.CurrentToUser = { userid: 15, username: '晚风', userpic: '' }
    globalThis.heard = []
    velqa.events.on('UserChat', ({ msg, tid }) => globalThis.heard.push({ msg, tid }))
  })
  const say = (text: string) =>
    user.evaluate(
      (text) => velqa.store.send({ type: 'text', tid: 15, fid: 27, text, chat_key: text, push_mid: '' }),
      text,
    )
  const heard = (page: Page) => page.evaluate(() => globalThis.heard)
  await say('在吗')
  await expect.poll(() => heard(listener)).toEqual([{ msg: '在吗', tid: 15 }])

  const { attempts } = await service.control('sockets', { refuse: true, drop: true })
  await expect(async () => {
    for (const { clock } of phones) await clock.fastForward(RETRY_MS)
    expect((await service.control('sockets')).attempts).toBeGreaterThan(attempts + 1)
  }).toPass()
  await service.control('sockets', { refuse: false })
  for (const { clock } of phones) await clock.fastForward(RETRY_MS)
  await expect.poll(connected).toEqual([15, 27])
  await say('我回来了')
  await expect.poll(() => heard(listener)).toHaveLength(2)
  expect(await connected()).toEqual([15, 27])
})

test('a lost network and a reload leave one connection, and every frame arrives once', async ({ open, service }) => {
  const page = await open({ user: 15 })
  const isBound = async () => {
    const [only, ...more] = await service.connections()
    return more.length === 0 && only?.id === 15 && only.client_id
  }
  await expect.poll(isBound).toBeTruthy()
  const first = await isBound()
  await page.clock.install()

  await service.control('sockets', { closing: 1500 })
  await setNetwork(page, 'none')
  await setNetwork(page, 'wifi')
  await page.clock.fastForward(RETRY_MS)
  await expect.poll(async () => (await isBound()) || first, { timeout: 10_000 }).not.toBe(first)

  await page.evaluate(() => {
    globalThis.heard = []
    velqa.events.on('pay', ({ msg }) => globalThis.heard.push(msg))
  })
  await service.control('frame', { to: 15, frame: { type: 'pay', msg: 'ok' } })
  await expect.poll(() => page.evaluate(() => globalThis.heard)).toEqual(['ok'])

  await page.reload()
  await expect.poll(isBound).toBeTruthy()
  await page.clock.fastForward(RETRY_MS)
  await page.waitForTimeout(200)
  expect(await isBound()).toBeTruthy()
})
