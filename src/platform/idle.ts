/** What waits for a quiet moment waits no longer than this. */
const LONGEST_WAIT_MS = 1000
/** For browsers that do not tell when they have time. */
const PAUSE_MS = 200

/** Runs what nobody is waiting for, once the screen stands and there is nothing else to do. Returns what prevents it. */
export function whenIdle(run: () => void) {
  if ('requestIdleCallback' in window) {
    const id = requestIdleCallback(run, { timeout: LONGEST_WAIT_MS })
    return () => cancelIdleCallback(id)
  }
  const timer = setTimeout(run, PAUSE_MS)
  return () => clearTimeout(timer)
}
