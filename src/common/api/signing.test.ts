import { createHmac } from 'node:crypto'
import { expect, test } from 'vitest'
import { fakeService } from '@/common/testing'
import { storage } from '@/platform/storage'
import { api as catalogue } from '.'
import { InitialRequest } from './abortable'
import type { Operation } from './endpoint'
import { generateSignature } from './signing'

/** What a request says matters here, not what it may say. */
const api = catalogue as unknown as Record<keyof typeof catalogue, Operation>

/** What the service does with a request as it arrives. */
function verify(headers: Record<string, string>, body: string) {
  const values: Record<string, string> = {
    version: headers['x-version'],
    uid: headers['x-uid'],
    timestamp: headers['x-timestamp'],
    nonce: headers['x-nonce'],
    client_type: headers['x-client-type'],
    body,
    appid: headers['x-app-id'],
    app_package: headers['x-app-package'],
  }
  const text = Object.keys(values)
    .sort()
    .map((name) => `${name}=${values[name]}`)
    .join('&')
  return headers['x-signature'] === createHmac('sha256', 'UnitTestKeyThatSignsNothing1').update(text).digest('hex')
}

test('the service can verify what the app sends', async () => {
  const { sent } = fakeService()
  storage.set('Xuid', 57)

  await api.POSTSHARECODE({ phone: '13800000015', text: '你好 😀 & a=b "<%20>"', none: undefined })
  await api.GETINDEXARTICLE({ page: 2, keyword: 'a&b' })
  await InitialRequest(api.POSTHOMEBANNER)

  const [share, articles, banners] = sent
  expect(share.body).toBe('{"phone":"13800000015","text":"你好 😀 & a=b \\"<%20>\\""}')
  expect(share.headers).toMatchObject({ 'x-uid': '57', 'x-client-type': '3', 'x-app-package': 'app.velqa' })
  expect(verify(share.headers, share.body)).toBe(true)
  expect(articles).toMatchObject({ method: 'GET', body: '', url: expect.stringMatching(/\?page=2&keyword=a%26b$/) })
  expect(verify(articles.headers, '{}')).toBe(true)
  expect(banners.body).toBe('')
  expect(verify(banners.headers, '')).toBe(true)
})

test.each([
  [{}, '{}'],
  [undefined, ''],
  [{ a: 1 }, '{"a":1}'],
  [{ id: 9007199254740993n, list: [undefined], skip: undefined, run() {} }, '{"id":"9007199254740993","list":[null]}'],
  ['a "text"', '"a \\"text\\""'],
])('%o is signed as %s', (data, body) => {
  fakeService()
  expect(generateSignature(data).body).toBe(body)
})

test('two requests of one second differ', () => {
  fakeService()
  const [first, second] = [generateSignature({}), generateSignature({})]
  expect(first.headers['x-nonce']).toMatch(/^[A-Za-z0-9]{12}$/)
  expect(first.headers['x-signature']).not.toBe(second.headers['x-signature'])
})
