import type { Browser } from '@playwright/test'

/** So many times slower than this machine a cheap phone is. */
export const SLOWER = 6

/**
 * A phone's window that nobody watches. The test runner notes which line has sent each request, and for that the browser
 * compiles much of the app a second time.
 */
export async function openPhone(browser: Browser) {
  const devtools = await browser.newBrowserCDPSession()
  const { browserContextId } = await devtools.send('Target.createBrowserContext')
  const { targetId } = await devtools.send('Target.createTarget', { url: 'about:blank', browserContextId })
  const { sessionId } = await devtools.send('Target.attachToTarget', { targetId })
  let lastId = 0

  function send(method: string, params = {}) {
    const id = ++lastId
    const message = JSON.stringify({ id, method, params })
    devtools.send('Target.sendMessageToTarget', { sessionId, message })
    // biome-ignore lint/suspicious/noExplicitAny: each method answers with a record of its own
    return new Promise<any>((resolve, reject) => {
      devtools.on('Target.receivedMessageFromTarget', (event) => {
        const answer = JSON.parse(event.message)
        if (answer.id !== id) return
        if (answer.error) reject(new Error(`${method}: ${answer.error.message}`))
        else resolve(answer.result)
      })
    })
  }

  await send('Emulation.setDeviceMetricsOverride', { width: 375, height: 812, deviceScaleFactor: 2.75, mobile: true })
  await send('Emulation.setTouchEmulationEnabled', { enabled: true })
  return {
    send,
    slowDown: () => send('Emulation.setCPUThrottlingRate', { rate: SLOWER }),
    /** What the expression's promise gives. */
    async evaluate<Value>(expression: string) {
      const { result, exceptionDetails } = await send('Runtime.evaluate', {
        expression,
        awaitPromise: true,
        returnByValue: true,
      })
      if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
      return result.value as Value
    },
    async close() {
      await devtools.send('Target.disposeBrowserContext', { browserContextId })
      await devtools.detach()
    },
  }
}
