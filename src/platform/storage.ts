import type { StorageKeys } from './register'

type Key = keyof StorageKeys & string

const PREFIX = 'velqa:'

/** Where the texts lie: the phone's store, or one that a test window brings so that every window is a person of its own. */
let store: Storage = globalThis.localStorage

export function useStore(other: Storage) {
  store = other
}

/** The key-value store that outlives a run. Synchronous; a value comes back with the type that it went in with. */
export const storage = {
  get<K extends Key>(key: K): StorageKeys[K] | undefined {
    const text = store.getItem(PREFIX + key)
    return text === null ? undefined : JSON.parse(text)
  },

  set<K extends Key>(key: K, value: StorageKeys[K]) {
    store.setItem(PREFIX + key, JSON.stringify(value))
  },

  remove(key: Key) {
    store.removeItem(PREFIX + key)
  },

  keys(): Key[] {
    return Object.keys(store)
      .filter((name) => name.startsWith(PREFIX))
      .map((name) => name.slice(PREFIX.length) as Key)
  },
}
