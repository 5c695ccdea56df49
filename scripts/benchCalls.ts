import type { Page } from '@playwright/test'
import type { Row } from './bench'

declare global {
  var connections: RTCPeerConnection[]
}

/** So long it rings at least: the caller is in the room then. */
const RING_MS = 2000

export const callRows: Row[] = [
  {
    what: 'from the tap on 接听 to the first sound',
    unit: 'ms',
    limit: 1000,
    async measure({ page, url }) {
      await fetch(`${url}/control/scene`, { method: 'POST', body: '{}' })
      const context = await page.context().browser()?.newContext()
      if (!context) throw new Error('The caller has no window')
      const caller = await context.newPage()
      await page.addInitScript(collectConnections)
      await openAs(page, `${url}/?user=27&as=web`)
      const param = encodeURIComponent('/chat/15/27/903')
      await openAs(caller, `${url}/?user=15&as=web#/pages/module_utterance/chat?param=${param}&layer=1`)
      await caller.getByRole('button', { name: /^(立即通话|免费通话)/ }).click()
      await caller.getByRole('button', { name: '拨打', exact: true }).click()
      await page.getByRole('button', { name: '接听' }).waitFor()
      await page.waitForTimeout(RING_MS)
      const ms = await page.evaluate(answer)
      await context.close()
      return ms
    },
  },
]

async function openAs(page: Page, address: string) {
  await page.context().grantPermissions(['microphone'])
  await page.goto(address)
}

function collectConnections() {
  const Connection = RTCPeerConnection
  globalThis.connections = []
  globalThis.RTCPeerConnection = class extends Connection {
    constructor(...given: ConstructorParameters<typeof Connection>) {
      super(...given)
      connections.push(this)
    }
  }
}

async function answer() {
  const start = performance.now()
  const buttons = [...document.querySelectorAll('button')]
  buttons.find(({ textContent }) => textContent.includes('接听'))?.click()
  for (;;) {
    for (const connection of connections)
      for (const report of (await connection.getStats()).values())
        if (report.type === 'inbound-rtp' && report.kind === 'audio' && report.packetsReceived)
          return performance.now() - start
    await new Promise((resolve) => setTimeout(resolve, 10))
  }
}
