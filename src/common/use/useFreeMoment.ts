import { computed, watch } from 'vue'
import { previews } from '@/platform/device/previewing'
import { dialog } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { usePageScope } from './usePageScope'

const REST_MS = 10_000

/**
 * People come for help, not for offers: one thing at a time lies over the page, never over what they have opened
 * themselves, and after it has gone they have some seconds for the page.
 */
export function useFreeMoment(isCovered: () => boolean) {
  const { visible } = usePage()
  const { timeout } = usePageScope()
  const waiting = new Set<() => void>()
  let restsUntil = 0
  let cancelNext = () => {}

  const isTaken = computed(() => isCovered() || previews.value > 0 || dialog.value !== undefined)
  watch(
    isTaken,
    (isTaken) => {
      if (isTaken) return
      restsUntil = performance.now() + REST_MS
      next()
    },
    { flush: 'sync' },
  )

  function next() {
    cancelNext()
    for (const act of waiting) {
      if (isTaken.value || !visible.value) return
      const restMs = restsUntil - performance.now()
      if (restMs > 0) {
        cancelNext = timeout(next, restMs)
        return
      }
      waiting.delete(act)
      act()
    }
  }

  return {
    /** Runs it now, or once the moment has come. Returns what takes it back. */
    whenFree(act: () => void) {
      waiting.add(act)
      next()
      return () => void waiting.delete(act)
    },
    forget: () => waiting.clear(),
    /** The person has asked for what comes next: it need not wait. */
    endRest() {
      restsUntil = 0
    },
  }
}
