import { expect, test, vi } from 'vitest'
import { storage as typed } from './storage'

const storage = typed as unknown as {
  get(key: string): unknown
  set(key: string, value: unknown): void
  remove(key: string): void
  keys(): string[]
}

test.each([['你好'], ['12'], [12], [0], [''], [false], [{ id: 15, list: [1, '1'] }]])(
  '%j comes back as it went in',
  (value) => {
    storage.set('value', value)
    expect(storage.get('value')).toEqual(value)
    expect(storage.keys()).toContain('value')
    storage.remove('value')
    expect(storage.get('value')).toBeUndefined()
    expect(storage.keys()).not.toContain('value')
  },
)

test('a full store loses nothing while the app runs', () => {
  storage.set('draft', '旧')
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  storage.set('draft', '新')
  expect(storage.get('draft')).toBe('新')
  expect(storage.keys()).toEqual(['draft'])
  vi.restoreAllMocks()
  storage.set('draft', '再')
  expect(storage.get('draft')).toBe('再')
  storage.remove('draft')
  expect(storage.keys()).toEqual([])
})
