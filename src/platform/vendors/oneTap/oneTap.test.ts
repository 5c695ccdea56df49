/*
 * Opens the screen twice on each side, first for the person to leave and then for the app to
 * close, and checks what open resolves to.
 */
import { expect, test, vi } from 'vitest'
import { phone } from '@/platform/standin/phone'
import { tap } from '@/platform/testing/tap'
import { oneTap as browser, type OneTap } from '.'
import { oneTap as double } from './double'

const sides: [string, OneTap][] = Object.entries({ browser, double })

test.each(sides)(
  '%s: the screen tells whether the person has left it or the app is done with it',
  async (_, oneTap) => {
    vi.stubGlobal('fetch', async () => Response.json({ value: { id: 16, phone: '13800000016' } }))
    phone.onetap = true
    const isThere = await oneTap.isAvailable()
    const onConfirm = vi.fn(async () => {})
    const screen = { hasOtherWays: true, terms: [], onConfirm }

    const left = oneTap.open(screen)
    await tap('其他方式')
    // The double gives false here and the browser's port undefined.
    expect(await left).toBeFalsy()

    const done = oneTap.open(screen)
    // The double draws its dialog a little later; in the browser there must be none.
    await vi.waitFor(() => expect(document.querySelector('[role=dialog]') !== null).toBe(isThere))
    document.querySelector<HTMLElement>('input[type=checkbox]')?.click()
    await tap('本机号码一键登录')
    expect(onConfirm).toHaveBeenCalledTimes(isThere ? 1 : 0)
    // Confirming leaves the screen open, so done is pending until this call.
    await oneTap.close()
    expect(Boolean(await done)).toBe(isThere)
  },
)
