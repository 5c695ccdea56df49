/** What stands where there is nothing to show yet, or at all. */
export type Absence = 'loading' | 'failed' | 'offline' | 'signedOut' | 'sending' | 'empty'

/** While another page sends what would stand here. */
export const STILL_SENDING = '刚才提交的内容还在路上，请稍等片刻'

/** How it stands with what a page or form is nothing without. */
export type LoadState = 'loading' | 'ready' | 'failed' | 'signedOut' | 'sending'
