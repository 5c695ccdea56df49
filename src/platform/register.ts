/**
 * What the app tells the runtime about itself: its page paths with what each takes, app events and storage keys.
 * The app merges them into this interface, so that a misspelt name does not compile.
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled in by the app
export interface Register {}

type Registered<Key extends string, Otherwise> = Register extends Record<Key, infer Type> ? Type : Otherwise

/** What the runtime itself keeps in the phone's store. */
interface RuntimeKeys {
  hasConsent: boolean
  appleBuyers: Record<string, string>
  /** Where the app's entries begin in the history of a window that has gone to a provider. */
  window_start: number
  /** The page that such a window opens once it is back at the beginning. */
  window_landing: string
  /** The newest release for which this window has started anew: the names of its scripts. */
  window_release: string
  /** The page that it was left on, with its place in the whole history, when the provider's pages are to be passed at once. */
  window_left: { url: string; place: number }
}

export type PagePath = Registered<'page', string> & string
/** What each page is opened with, by its path. */
export type PageQueries = Registered<'queries', Record<string, Record<string, string | number | undefined>>>
export type AppEvents = Registered<'events', Record<string, unknown>>
export type StorageKeys = Registered<'storage', Record<string, unknown>> & RuntimeKeys
