import { storage } from '@/platform/storage'

/** What a browser's history entry remembers: the whole stack, and the entry's own place among the app's. */
export interface Saved {
  at: number
  /** The place of the app's first entry in the window's whole history. */
  start: number
  stack: { id: number; url: string }[]
}

/** A history that lost entries never answers; the app must not wait for it for ever. */
const LONGEST_WAIT_MS = 500

let arrived: (() => void) | undefined

export const savedStack = () => history.state as Saved | null

export const shownAddress = () => location.hash.slice(1)

export function write(how: 'pushState' | 'replaceState', saved: Saved) {
  history[how](saved, '', `#${saved.stack.at(-1)?.url}`)
}

/** Moves through the history, and resolves when the browser has done so. */
export function travel(steps: number) {
  if (!steps) return Promise.resolve()
  return new Promise<void>((resolve) => {
    const timer = setTimeout(() => arrived?.(), LONGEST_WAIT_MS)
    arrived = () => {
      arrived = undefined
      clearTimeout(timer)
      resolve()
    }
    history.go(steps)
  })
}

/**
 * Reports the moves that people make themselves. Nobody else hears of any: the control kit would close its
 * dialogs, also at moves that the app makes. So this has to be the first listener.
 */
export function onTravel(fn: () => void) {
  addEventListener('popstate', (event) => {
    event.stopImmediatePropagation()
    if (arrived) arrived()
    else fn()
  })
}

/** Browsers forget the oldest entries of a longer history. */
const LONGEST_HISTORY = 50
/** To fetch the app once more may take a while. */
const LONGEST_RETURN_MS = 8000

/** The window goes to a provider's page, which leads back to one of the app's. */
export function expectReturn() {
  const start = savedStack()?.start
  if (start !== undefined) storage.set('window_start', start)
}

/**
 * The same for a provider that leads back to any page of the app. When that is the one that was left, with this address,
 * it is shown with all that lies beneath it; another one stands above the app's first page.
 */
export function expectReturnTo(url: string) {
  expectReturn()
  const saved = savedStack()
  if (saved) storage.set('window_left', { url, place: saved.start + saved.at })
}

export function takeLeft() {
  const left = storage.get('window_left')
  storage.remove('window_left')
  return left
}

/** Where this entry stands: as it remembers; else behind the provider's pages, when it was expected from there, or at a new beginning. */
export function findPlace(): Pick<Saved, 'at' | 'start'> {
  const newest = history.length - 1
  const start = storage.get('window_start') ?? newest
  storage.remove('window_start')
  const isBack = history.length < LONGEST_HISTORY && start < newest
  return savedStack() ?? (isBack ? { start, at: newest - start } : { start: newest, at: 0 })
}

/**
 * Goes back over the pages of others, so that nobody meets them by a later back. There the window starts anew with this
 * page; whoever is still here afterwards stands at a browser that does not know the way.
 */
export async function goBeforeOthers(steps: number, url: string) {
  storage.set('window_landing', url)
  await leaveBy(-steps)
  storage.remove('window_landing')
}

/** Goes to an entry that loads the app anew. */
export async function leaveBy(steps: number) {
  history.go(steps)
  await new Promise((done) => setTimeout(done, LONGEST_RETURN_MS))
}

export const isLanding = () => storage.get('window_landing') !== undefined

export function takeLanding() {
  const url = storage.get('window_landing')
  storage.remove('window_landing')
  return url
}
