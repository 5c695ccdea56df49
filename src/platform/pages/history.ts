/** What a browser's history entry remembers: the whole stack, and the entry's own place in the history. */
export interface Saved {
  at: number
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
