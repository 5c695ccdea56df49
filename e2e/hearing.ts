import type { Page } from '@playwright/test'
import { expect } from './fixture'

declare global {
  var connections: RTCPeerConnection[]
}

/** From now on it can be measured what comes into this window. To be called before the call. */
export const listenIn = (page: Page) =>
  page.evaluate(() => {
    const Connection = RTCPeerConnection
    globalThis.connections = []
    globalThis.RTCPeerConnection = class extends Connection {
      constructor(...given: ConstructorParameters<typeof Connection>) {
        super(...given)
        connections.push(this)
      }
    }
  })

export async function expectToHear(page: Page) {
  const before = await soundIn(page)
  await expect.poll(() => soundIn(page), 'the others are heard').toBeGreaterThan(before + 0.001)
}

/** A microphone of the tests beeps once a second; what is on its way still sounds for a moment. */
export const expectSilence = (page: Page) =>
  expect(async () => {
    const before = await soundIn(page)
    await page.waitForTimeout(1500)
    expect((await soundIn(page)) - before, 'nobody is heard').toBeLessThan(1e-8)
  }).toPass()

/** The energy of all sound that others have sent so far. */
const soundIn = (page: Page) =>
  page.evaluate(async () => {
    let energy = 0
    for (const connection of connections)
      for (const report of (await connection.getStats()).values())
        if (report.type === 'inbound-rtp') energy += report.totalAudioEnergy ?? 0
    return energy
  })
