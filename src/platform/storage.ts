import type { StorageKeys } from './register'

type Key = keyof StorageKeys & string

const PREFIX = 'velqa:'

/**
 * The phone's store. All windows of a browser share it. Windows that try the app out have one each, so that every window
 * is a person of its own.
 */
const store = openStore()

/** What the store did not take, because it is full or closed to us: it lasts as long as the run. */
const unsaved = new Map<string, string>()

/** The key-value store that outlives a run. Synchronous; a value comes back with the type that it went in with. */
export const storage = {
  /** What cannot be read counts as absent. */
  get<K extends Key>(key: K): StorageKeys[K] | undefined {
    const text = unsaved.get(key) ?? store?.getItem(PREFIX + key)
    if (text == null) return
    try {
      return JSON.parse(text) ?? undefined
    } catch {
      console.warn(`Damaged in the phone's store: ${key}`)
    }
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

  /** For values that mean nothing without each other: when the store does not take all of them, none outlives the run. */
  setTogether(values: Partial<StorageKeys>) {
    const keys = Object.keys(values) as Key[]
    for (const key of keys) storage.set(key, values[key] as never)
    if (!keys.some((key) => unsaved.has(key))) return
    for (const key of keys) {
      unsaved.set(key, JSON.stringify(values[key]))
      store?.removeItem(PREFIX + key)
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

  /** Runs when another window of this browser has changed the value. */
  onChangeElsewhere(key: Key, fn: () => void) {
    addEventListener('storage', (event) => {
      if (event.storageArea === store && (event.key === null || event.key === PREFIX + key)) fn()
    })
  },
}

function openStore() {
  try {
    return import.meta.env.MODE === 'standin' ? sessionStorage : localStorage
  } catch {
    return undefined
  }
}
