/** What stands where there is nothing to show yet, or at all. */
export type Absence = 'loading' | 'failed' | 'offline' | 'signedOut' | 'empty'

/** How it stands with what a page or form is nothing without. */
export type LoadState = 'loading' | 'ready' | 'failed' | 'signedOut'
