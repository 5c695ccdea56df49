import { expect, test, vi } from 'vitest'
import { useOneAtATime } from './useOneAtATime'

test('taps during an attempt do nothing, and a failed attempt frees the button', async () => {
  let settle = { resolve: (_: string) => {}, reject: (_: Error) => {} }
  const send = vi.fn((_: number) => new Promise<string>((resolve, reject) => (settle = { resolve, reject })))
  const [save, isSaving] = useOneAtATime(send)

  const first = save(1)
  expect(isSaving.value).toBe(true)
  expect(await save(2)).toBeUndefined()
  settle.reject(new Error('no network'))
  await expect(first).rejects.toThrow('no network')
  expect(isSaving.value).toBe(false)

  const second = save(3)
  settle.resolve('saved')
  expect(await second).toBe('saved')
  expect(send.mock.calls).toEqual([[1], [3]])
})
