import { shallowRef, watch } from 'vue'
import { onHide, usePage } from '@/platform/pages/page'
import { usePageScope } from './usePageScope'

/** By then the next page has slid over this one, also on a slow phone. */
const COVERED_MS = 1000
const PATIENCE_MS = 1000

/** For what is beneath: it waits a moment for its rows, which could otherwise only appear once the page was left. */
export const waitForRows = (rows: Promise<unknown>) =>
  Promise.race([rows, new Promise((done) => setTimeout(done, PATIENCE_MS))])

/**
 * A row, such as one of adverts, that may come later than what is beneath it. It appears and vanishes only where nobody
 * sees the rest jump: before anything is there, or while the page is out of sight.
 */
export function useQuietRow<Item>(items: () => readonly Item[], isBare: () => boolean) {
  const { visible } = usePage()
  const { timeout } = usePageScope()
  const shown = shallowRef(items())

  const settle = () => {
    shown.value = items()
  }
  const keepsPlace = () => Boolean(items().length) === Boolean(shown.value.length)
  watch([items, isBare], () => (isBare() || keepsPlace()) && settle())
  onHide(() => timeout(() => visible.value || settle(), COVERED_MS))

  return {
    shown,
    /** For the end of a pull, when all of the page moves. */
    settle,
  }
}
