import type { Page } from '@playwright/test'
import { expect, test } from './fixture'

// biome-ignore lint/suspicious/noExplicitAny: the app's shared objects, as every window of the local build shows them
declare const velqa: any

test('two people hear each other, and have one connection each after the service was away', async ({
  open,
  service,
}) => {
  const connected = async () => (await service.control('sockets')).open.map(({ id }: { id: number }) => id).sort()
  const [user, listener] = [await open({ user: 15 }), await open({ user: 27 })]
  await expect.poll(connected).toEqual([15, 27])

  await listener.evaluate(async () => {
    await velqa.pages.push('/pages/module_utterance/chat')
    velqa.user.CurrentToUser = { userid: 15, username: '晚风', userpic: '' }
    velqa.heard = []
    velqa.events.on('UserChat', ({ msg, tid }: { msg: string; tid: number }) => velqa.heard.push({ msg, tid }))
  })
  const say = (text: string) => user.evaluate((text) => velqa.store.send({ type: 'text', fid: 27, text }), text)
  const heard = (page: Page) => page.evaluate(() => velqa.heard)
  await say('在吗')
  await expect.poll(() => heard(listener)).toEqual([{ msg: '在吗', tid: 15 }])

  const { attempts } = await service.control('sockets', { refuse: true, drop: true })
  await expect.poll(async () => (await service.control('sockets')).attempts).toBeGreaterThan(attempts)
  await service.control('sockets', { refuse: false })
  await expect.poll(connected).toEqual([15, 27])
  await say('我回来了')
  await expect.poll(() => heard(listener)).toHaveLength(2)
  expect(await connected()).toEqual([15, 27])
})

test('a lost network and a reload leave one connection, and every frame arrives once', async ({ open, service }) => {
  const page = await open({ user: 15 })
  const connections = async () => (await service.control('sockets')).open
  const isBound = async () => {
    const [only, ...more] = await connections()
    return more.length === 0 && only?.id === 15 && only.client_id
  }
  await expect.poll(isBound).toBeTruthy()
  const first = await isBound()

  await service.control('sockets', { closing: 1500 })
  await page.evaluate(() => velqa.device({ network: 'none' }))
  await page.evaluate(() => velqa.device({ network: 'wifi' }))
  await expect.poll(async () => (await isBound()) || first, { timeout: 10_000 }).not.toBe(first)

  await page.evaluate(() => {
    velqa.heard = []
    velqa.events.on('pay', ({ msg }: { msg: string }) => velqa.heard.push(msg))
  })
  await service.control('frame', { to: 15, frame: { type: 'pay', msg: 'ok' } })
  await expect.poll(() => page.evaluate(() => velqa.heard)).toEqual(['ok'])

  await page.reload()
  await expect.poll(isBound).toBeTruthy()
  await page.waitForTimeout(2500)
  expect(await isBound()).toBeTruthy()
})
