/*
 * Puts the browser side and the double of `appPayment` through the same three answers: only the
 * double's '付款' may count as paid.
 */
import { expect, test, vi } from 'vitest'
import { app } from '@/platform/app'
import { tap } from '@/platform/testing/tap'
import { type AppPayment, appPayment as browser } from '.'
import { appPayment as double } from './double'

/**
 * The property names become the titles of the tests and tell the sides apart below.
 */
const sides: [string, AppPayment][] = Object.entries({ browser, double })

test.each(sides)('%s: only what was paid counts, and the app is in front again', async (name, payment) => {
  vi.stubGlobal('fetch', async () => new Response(null, { status: 204 }))
  for (const [label, isPaid] of [
    ['付款', name === 'double'],
    ['付款失败', false],
    ['取消', false],
  ] as const) {
    // Not awaited yet: the double settles only after the tap. The browser side shows no sheet, so
    // there `tap` gives up after 200 ms.
    const paid = payment.pay('wxpay', 'order_sn=P1&amount=39.70&subject=通话')
    await tap(label)
    expect(await paid, label).toBe(isPaid)
    expect(app.isForeground).toBe(true)
  }
})
