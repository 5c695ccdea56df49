import { holdsIdentity, isDraftKey, type StorageKeys, withoutPapers } from '@/common/storageKeys'
import { storage } from '@/platform/storage'

// Drafts lie in the phone's store, each under a key of its own, and belong to whoever is signed in. Chats keep theirs
// through `features/chat/draft.ts`, forms through `use/useFormDraft.ts`.

/** The session has ended while somebody was writing: what they wrote waits where nobody else looks. */
export function setDraftsAside(owner: number) {
  const keys = storage.keys().filter((key) => isDraftKey(key) && !holdsIdentity(key))
  // Another window may have put the same drafts aside a moment ago.
  const earlier = isAwaited(owner) ? storage.get('draftsSetAside')?.drafts : {}
  const drafts = { ...earlier, ...Object.fromEntries(keys.map((key) => [key, withoutPapers(storage.get(key))])) }
  storage.set('draftsSetAside', { owner, drafts })
}

/** Deletes a draft, also one that was put aside when the session ended. */
export function dropDraft(key: keyof StorageKeys & string) {
  storage.remove(key)
  const aside = storage.get('draftsSetAside')
  if (!aside || !(key in aside.drafts)) return
  const { [key]: _, ...drafts } = aside.drafts
  storage.set('draftsSetAside', { ...aside, drafts })
}

/** Whether their session has ended by itself: they may be back soon. */
export const isAwaited = (person?: number) => person !== undefined && storage.get('draftsSetAside')?.owner === person

/** Somebody has signed in: their own drafts are there again, those of others are gone. */
export function bringDraftsBack(person: number) {
  const aside = storage.get('draftsSetAside')
  for (const key of storage.keys()) if (isDraftKey(key) || key === 'draftsSetAside') storage.remove(key)
  if (aside?.owner !== person) return
  for (const [key, draft] of Object.entries(aside.drafts)) storage.set(key as keyof StorageKeys, draft as string)
}
