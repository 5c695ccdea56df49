import { expect, test, vi } from 'vitest'
import { dialog } from '@/platform/messages'
import { share as browser, type Share } from '.'
import { share as double } from './double'

const sides: [string, Share][] = Object.entries({ browser, double })

test.each(sides)('%s: only what was sent counts as shared', async (_, share) => {
  const card = { provider: 'weixin', type: 0, title: 'Velqa', href: 'https://www.velqa.test', imageUrl: '' } as const
  for (const sends of [true, false]) {
    vi.stubGlobal('navigator', { share: async () => sends || Promise.reject(new DOMException('', 'AbortError')) })
    const result = share.send(card)
    const question = dialog.value
    if (question?.kind === 'modal') question.answer(sends)
    expect(await result).toBe(sends)
  }
})

test('in a browser a chosen picture is passed on itself, not the page that it belongs to', async () => {
  const passOn = vi.fn(async () => {})
  vi.stubGlobal('navigator', { share: passOn })
  const card = { provider: 'weixin', href: 'https://www.velqa.test', imageUrl: 'https://img.velqa.test/1.png' } as const
  for (const type of [0, 2] as const) await browser.send({ ...card, type })
  expect(passOn.mock.calls).toMatchObject([[{ url: card.href }], [{ url: card.imageUrl }]])
})
