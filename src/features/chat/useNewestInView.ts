import { nextTick, onMounted, onScopeDispose, type Ref, watch } from 'vue'
import type { Reach } from './room'

/** So near to the end counts as being there. */
const AT_END_PX = 24
/** Somebody who has the last few messages in view wants to see the next one too. */
const LAST_FEW = 5

/**
 * Keeps the newest message in view for as long as the reader stays with it: through new messages, the keyboard and
 * panels. Who reads further up is left alone. Nothing moves while the list rests; what was wished then is done after it.
 */
export function useNewestInView(
  area: Readonly<Ref<HTMLElement | null>>,
  content: Readonly<Ref<HTMLElement | null>>,
  isResting: () => boolean,
  /** How many entries are drawn. */
  count: () => number,
) {
  /** How far the reader has moved up from the end. */
  let distance = 0
  let lastTop = 0
  let isWantedLater = false

  function handleScroll() {
    if (!area.value) return
    const { scrollHeight, clientHeight, scrollTop } = area.value
    // A reader who was at the end and has not scrolled up is still there: the list has grown.
    const hasMovedUp = scrollTop < lastTop
    if (distance >= AT_END_PX || hasMovedUp) distance = scrollHeight - clientHeight - scrollTop
    lastTop = scrollTop
  }

  function goToEnd() {
    if (!area.value) return
    distance = 0
    area.value.scrollTop = area.value.scrollHeight
    lastTop = area.value.scrollTop
  }

  function stayAtEnd() {
    if (distance < AT_END_PX && !isResting()) goToEnd()
  }

  const observer = new ResizeObserver(stayAtEnd)
  onMounted(() => {
    for (const element of [area.value, content.value]) if (element) observer.observe(element)
  })
  onScopeDispose(() => observer.disconnect())

  /** The first message in view of somebody who reads further up, or has a menu open. It stays when older ones come in above. */
  let seen: { row: Element; top: number } | undefined
  const topOf = (row: Element) => row.getBoundingClientRect().top
  function remember() {
    if (seen || !area.value || !content.value || (distance < AT_END_PX && !isResting())) return
    const edge = topOf(area.value)
    const row = [...content.value.querySelectorAll('article')].find((row) => row.getBoundingClientRect().bottom > edge)
    if (row) seen = { row, top: topOf(row) }
  }
  /** Browsers scroll by whole pixels. What that leaves over counts the next time, or it would add up. */
  let leftover = 0
  function stay() {
    if (area.value && seen?.row.isConnected) {
      const place = seen.top - leftover
      area.value.scrollTop += topOf(seen.row) - place
      leftover = topOf(seen.row) - place
    }
    seen = undefined
  }
  watch(count, remember, { flush: 'sync' })
  watch(count, stay, { flush: 'post' })

  async function toBottom(reach: Reach = 'always') {
    const isWanted = reach === 'always' || distance < heightOfLastFew()
    if (isResting()) {
      isWantedLater ||= isWanted
      return
    }
    await nextTick()
    if (isWanted) goToEnd()
  }

  watch(isResting, async () => {
    if (isResting()) return
    await nextTick()
    if (isWantedLater) goToEnd()
    else stayAtEnd()
    isWantedLater = false
  })

  function heightOfLastFew() {
    const last = [...(content.value?.querySelectorAll('article') ?? [])].slice(-LAST_FEW)
    return last.reduce((height, element) => height + element.clientHeight, 0)
  }

  return { handleScroll, toBottom, isAtEnd: () => distance < AT_END_PX }
}
