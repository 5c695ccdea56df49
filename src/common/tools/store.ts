import type { StorageKeys } from '@/platform/register'
import { storage } from '@/platform/storage'

/** Empty text when there is none. */
export const getStorage = <Key extends keyof StorageKeys & string>(key: Key): StorageKeys[Key] | '' =>
  storage.get(key) ?? ''

/** Nothing, false, 0 and an empty text remove the key. */
export function setStorage<Key extends keyof StorageKeys & string>(key: Key, value?: StorageKeys[Key] | false | null) {
  if (value) storage.set(key, value as StorageKeys[Key])
  else storage.remove(key)
}
