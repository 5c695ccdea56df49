/*
 * Takes the browser's port and the double through each log-in twice, once allowed and once
 * refused.
 */
import { expect, test, vi } from 'vitest'
import { tap } from '@/platform/testing/tap'
import { login as browser, type Login } from '.'
import { login as double } from './double'

const sides: [string, Login][] = Object.entries({ browser, double })

test.each(sides)('%s: who allows it is known by the provider that is there; who refuses is not', async (_, login) => {
  vi.stubGlobal('fetch', async () => Response.json({ value: { id: 15, nickname: '晚风' } }))
  // The answer for wechat stands for all three providers below.
  const isThere = await login.isAvailable('wechat')
  for (const provider of ['wechat', 'qq', 'apple'] as const) {
    // Not awaited yet, because the double's log-in waits for the tap.
    const allowed = login[provider]()
    await tap('允许')
    expect(Boolean(await allowed), provider).toBe(isThere)

    const refused = login[provider]()
    await tap('拒绝')
    expect(await refused, provider).toBeUndefined()
  }
})
