/*
 * Checks that the store gives values back with their types, treats damaged text as absent, and
 * keeps working when it is full. The first tests use the environment's own `localStorage`; the
 * last two load the module afresh over a fake one whose room they set, to see what is written and
 * what lasts only for the run.
 */
import { expect, test, vi } from 'vitest'
import { storage as typed } from './storage'

/** With any keys. */
interface Untyped {
  get(key: string): unknown
  set(key: string, value: unknown): void
  setTogether(values: object): void
  remove(key: string): void
  keys(): string[]
}
const storage = typed as unknown as Untyped

// '12' and 12 differ only in the quotes of their JSON. The values 0, '' and false must not be
// mistaken for absent ones.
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

// The first three make `JSON.parse` throw. 'null' parses well, and `get` turns it into undefined.
test.each(['{"id":1', 'undefined', '', 'null'])('a damaged value, %j, counts as absent', (text) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  localStorage.setItem('velqa:value', text)
  expect(storage.get('value')).toBeUndefined()
})

/** The app with a store that takes no text longer than this. */
async function startWithRoomFor(length: number) {
  vi.spyOn(console, 'warn').mockReturnValue()
  const items: Record<string, string> = {}
  const methods = {
    getItem: (name: string) => items[name],
    removeItem: (name: string) => Reflect.deleteProperty(items, name),
    setItem(name: string, text: string) {
      // The limit is read at each write, so a test can make room halfway through.
      if (text.length > room.length) throw new DOMException('full', 'QuotaExceededError')
      items[name] = text
    },
  }
  const room = { length, items }
  // Defined this way the methods are not enumerable. `storage.keys()` lists the store with
  // `Object.keys`, which must find entries only.
  for (const [name, value] of Object.entries(methods)) Object.defineProperty(items, name, { value })
  vi.stubGlobal('localStorage', items)
  // The module opens its store while it loads, so it has to be loaded again after the stub is in
  // place.
  vi.resetModules()
  const { storage } = await import('./storage')
  return { storage: storage as unknown as Untyped, room }
}

test('a full store loses nothing while the app runs', async () => {
  // Quotes count: '旧' is stored as 3 characters and just fits, while the next value takes 6 and is
  // refused.
  const { storage, room } = await startWithRoomFor(3)
  storage.set('draft', '旧')
  storage.set('draft', '新的一句')
  // The old text still lies in the store, but the unsaved value goes before it, and the key is
  // listed once.
  expect([storage.get('draft'), storage.keys()]).toEqual(['新的一句', ['draft']])
  room.length = 100
  storage.set('draft', '再来一句')
  expect([storage.get('draft'), room.items]).toEqual(['再来一句', { 'velqa:draft': '"再来一句"' }])
  storage.remove('draft')
  expect(storage.keys()).toEqual([])
})

test('of values that belong together a full store keeps all or none', async () => {
  const { storage, room } = await startWithRoomFor(10)
  storage.setTogether({ person: 'ann', token: 'first' })
  expect(Object.keys(room.items)).toHaveLength(2)
  // The record takes 15 characters and is refused. 'second' takes 8 and fits, yet is taken out
  // again, so no new token is left beside an old person.
  storage.setTogether({ person: 'a long record', token: 'second' })
  expect([storage.get('person'), storage.get('token'), room.items]).toEqual(['a long record', 'second', {}])
})
