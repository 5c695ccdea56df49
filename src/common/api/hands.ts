import type { PagePath } from '@/common/routes'
import { storage } from '@/platform/storage'

/** What requests need of the rooms above, read at the moment of use. `$user`, `$store` and `pages` fit as they are. */
export interface Hands {
  session: {
    token: string
    /** The app's package name, its client type (3 Android, 4 iOS) and its version. */
    XAppPackage: string
    message_type: number
    versions: string
    /** Signs the person out on this phone. After an expired session they find their drafts again. */
    setUserInfoStorage(record: false, ending?: 'expired'): void
  }
  /** `is_tokenPop`: somebody is being told, or has been told, that the account was signed in elsewhere. */
  store: { is_tokenPop: boolean }
  pages: {
    readonly top: { readonly path: string; readonly isPulledDown: { value: boolean } } | undefined
    push(page: PagePath): unknown
    switchTab(page: PagePath): unknown
  }
}

export let hands: Hands

/** Requests work from here on. Called once, before the app is mounted. */
export function setupHttpClient(given: Hands) {
  hands = given
}

/** Until the session is restored, only the phone's store knows the token. */
export const sessionToken = () => hands.session.token || storage.get('token') || ''
