import { expect, test, vi } from 'vitest'
import { phone } from '@/platform/standin/phone'
import { installer as browser } from '.'
import { installer as double } from './double'

const address = 'https://velqa.test/velqa-3.2.0.apk'
const body = () =>
  new ReadableStream({
    start(controller) {
      for (let part = 0; part < 4; part++) controller.enqueue(new Uint8Array(25))
      controller.close()
    },
  })
const serve = (status: number) =>
  vi.stubGlobal('fetch', async () => ({ status, headers: new Headers({ 'content-length': '100' }), body: body() }))

test.each([
  ['browser', browser, 200, undefined],
  ['double', double, 200, [0.25, 0.5, 0.75, 1]],
  ['double', double, 404, [0.25, 0.5, 0.75, 1]],
] as const)('%s: tells how far a download is, and how it ended', async (_, installer, status, shares) => {
  serve(status)
  const onProgress = vi.fn()
  const file = await installer.download(address, onProgress)
  expect(file).toEqual(shares && { status, path: address })
  expect(onProgress.mock.calls.flat()).toEqual(shares ?? [])
})

test('a download breaks off without a network', async () => {
  serve(200)
  phone.network = 'none'
  expect(await double.download(address, () => {})).toBeUndefined()
  phone.network = 'wifi'
})
