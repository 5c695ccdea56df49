import { onScopeDispose } from 'vue'
import { events } from '@/platform/events'
import { onUnload } from '@/platform/pages/page'
import type { AppEvents } from '@/platform/register'

/** Whatever is started through it ends with its page, or with its component when that goes first. */
export function usePageScope() {
  const ends = new Set<() => void>()
  let hasEnded = false

  /** Runs `end` with the page. The result runs it earlier, and once only. */
  function own(end: () => void) {
    const endOnce = () => {
      if (ends.delete(endOnce)) end()
    }
    ends.add(endOnce)
    if (hasEnded) endOnce()
    return endOnce
  }

  function endAll() {
    hasEnded = true
    for (const end of [...ends]) end()
  }
  onUnload(endAll)
  onScopeDispose(endAll)

  return {
    own,

    timeout(action: () => void, ms: number) {
      const timer = setTimeout(() => {
        cancel()
        action()
      }, ms)
      const cancel = own(() => clearTimeout(timer))
      return cancel
    },

    interval(action: () => void, ms: number) {
      const timer = setInterval(action, ms)
      return own(() => clearInterval(timer))
    },

    listen<Name extends keyof AppEvents>(name: Name, handler: (payload: AppEvents[Name]) => void) {
      return own(events.on(name, handler))
    },
  }
}
