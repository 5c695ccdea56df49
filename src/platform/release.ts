/** A server that is half-way through a change must not keep a window starting anew. */
const REST_MS = 60_000
const LONGEST_WAIT_MS = 5000

/** Whether a newer release has taken the place of the one that runs here, whose files are gone then. */
export async function isReplaced() {
  const [load] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  if (load?.type === 'reload' && performance.now() < REST_MS) return false
  try {
    // Past the browser's copy, and into it: the window is about to start from there.
    const reply = await fetch(location.pathname, { cache: 'reload', signal: AbortSignal.timeout(LONGEST_WAIT_MS) })
    const newest = scriptsOf(new DOMParser().parseFromString(await reply.text(), 'text/html'))
    return newest !== '' && newest !== scriptsOf(document)
  } catch {
    return false
  }
}

/** Their names change with whatever any file holds. */
const scriptsOf = (page: Document) =>
  [...page.querySelectorAll('script[type=module]')].map((script) => script.getAttribute('src')).join()
