import { beforeEach, vi } from 'vitest'

/** Taps what the phone shows above the app, if it asks anything at all. */
export async function tap(label: string) {
  const find = () =>
    [...document.querySelectorAll('#app button')].find(({ textContent }) => textContent?.trim() === label)
  const button = await vi.waitUntil(find, { timeout: 200, interval: 5 }).catch(() => undefined)
  ;(button as HTMLElement | undefined)?.click()
}

beforeEach(() => {
  document.body.innerHTML = '<div id="app"></div>'
})
