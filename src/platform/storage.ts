import type { StorageKeys } from './register'

type Key = keyof StorageKeys & string

const PREFIX = 'velqa:'

/** The phone's store. Windows that try the app out have one each, so that every window is a person of its own. */
const store = openStore()

/** What the store did not take, because it is full or closed to us: it lasts as long as the run. */
const unsaved = new Map<string, string>()

/** The key-value store that outlives a run. Synchronous; a value comes back with the type that it went in with. */
export const storage = {
  get<K extends Key>(key: K): StorageKeys[K] | undefined {
    const text = unsaved.get(key) ?? store?.getItem(PREFIX + key)
    return text == null ? undefined : JSON.parse(text)
  },

  set<K extends Key>(key: K, value: StorageKeys[K]) {
    if (value === undefined) return storage.remove(key)
    const text = JSON.stringify(value)
    try {
      if (!store) throw new Error('There is no store')
      store.setItem(PREFIX + key, text)
      unsaved.delete(key)
    } catch (error) {
      console.warn(`Kept for this run only: ${key}`, error)
      unsaved.set(key, text)
    }
  },

  remove(key: Key) {
    unsaved.delete(key)
    store?.removeItem(PREFIX + key)
  },

  keys(): Key[] {
    const saved = Object.keys(store ?? {}).flatMap((name) => (name.startsWith(PREFIX) ? name.slice(PREFIX.length) : []))
    return [...new Set([...saved, ...unsaved.keys()])] as Key[]
  },
}

function openStore() {
  try {
    return import.meta.env.MODE === 'standin' ? sessionStorage : localStorage
  } catch {
    return undefined
  }
}
