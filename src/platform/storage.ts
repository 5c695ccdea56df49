import type { StorageKeys } from './register'

type Key = keyof StorageKeys & string

const PREFIX = 'velqa:'

/**
 * The phone's store. All windows of a browser share it. Windows that try the app out have one each, so that every window
 * is a person of its own.
 */
const store = openStore(() => (import.meta.env.MODE === 'standin' ? sessionStorage : localStorage))
/** Lasts as long as the window, through reloads and pages of others. */
const windowStore = openStore(() => sessionStorage)
let isOfWindow = (_key: string) => false
let isNeverStored = (_key: string) => false
const storeOf = (key: string) => (key.startsWith('window_') || isOfWindow(key) ? windowStore : store)

/** Lasts as long as the run: what must not lie in the store, or was not taken, because it is full or closed to us. */
const unsaved = new Map<string, string>()

/** The key-value store that outlives a run. Synchronous; a value comes back with the type that it went in with. */
export const storage = {
  /** What cannot be read counts as absent. */
  get<K extends Key>(key: K): StorageKeys[K] | undefined {
    const text = unsaved.get(key) ?? storeOf(key)?.getItem(PREFIX + key)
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
    if (isNeverStored(key)) return void unsaved.set(key, text)
    try {
      const place = storeOf(key)
      if (!place) throw new Error('There is no store')
      place.setItem(PREFIX + key, text)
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
      storeOf(key)?.removeItem(PREFIX + key)
    }
  },

  remove(key: Key) {
    unsaved.delete(key)
    storeOf(key)?.removeItem(PREFIX + key)
  },

  keys(): Key[] {
    const names = [store, windowStore].flatMap((place) => Object.keys(place ?? {}))
    const saved = names.flatMap((name) => (name.startsWith(PREFIX) ? name.slice(PREFIX.length) : []))
    return [...new Set([...saved, ...unsaved.keys()])] as Key[]
  },

  /** Names the keys whose values are no business of other windows. To be called before they are used. */
  keepInWindow(test: typeof isOfWindow) {
    isOfWindow = test
  },

  /** The same for those that must lie in no store: their values last as long as the run. */
  keepUnsaved(test: typeof isNeverStored) {
    isNeverStored = test
  },

  /** Runs when another window of this browser has changed the value. */
  onChangeElsewhere(key: Key, fn: () => void) {
    addEventListener('storage', (event) => {
      if (event.storageArea === store && (event.key === null || event.key === PREFIX + key)) fn()
    })
  },
}

/** A browser may refuse to give any. */
function openStore(open: () => Storage) {
  try {
    return open()
  } catch {
    return undefined
  }
}
