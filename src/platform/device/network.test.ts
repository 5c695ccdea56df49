import { expect, test, vi } from 'vitest'

test('an Android phone tells whether it is on Wi-Fi, now and later', async () => {
  const connection = Object.assign(new EventTarget(), { type: 'cellular' })
  vi.stubGlobal('navigator', { onLine: true, connection })
  vi.resetModules()
  const { network } = await import('./network')
  expect(network.type).toBe('cellular')
  connection.type = 'wifi'
  connection.dispatchEvent(new Event('change'))
  expect(network.type).toBe('wifi')
})
