import { storage } from './storage'

const LONGEST_WAIT_MS = 5000

let answer: Promise<boolean> | undefined

/** Whether a newer release has taken the place of the one that runs here, whose files are gone then. */
export function isReplaced() {
  answer ??= compare().then((isOld) => {
    if (!isOld) answer = undefined
    return isOld
  })
  return answer
}

async function compare() {
  try {
    // Past the browser's copy, and into it: the window is about to start from there.
    const reply = await fetch(location.href, { cache: 'reload', signal: AbortSignal.timeout?.(LONGEST_WAIT_MS) })
    const newest = scriptsOf(new DOMParser().parseFromString(await reply.text(), 'text/html'))
    // A server that names a release without having it must not keep the window starting anew.
    if (!newest || newest === scriptsOf(document) || newest === storage.get('window_release')) return false
    storage.set('window_release', newest)
    return true
  } catch {
    return false
  }
}

/** Their names change with whatever any file holds. */
const scriptsOf = (page: Document) =>
  [...page.querySelectorAll('script[type=module]')].map((script) => script.getAttribute('src')).join()
