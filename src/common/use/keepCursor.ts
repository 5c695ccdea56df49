import { nextTick, type Ref, watch } from 'vue'
import { usePage } from '@/platform/pages/page'

/**
 * Fields that are `inert` lose the cursor. As soon as they can be used again it is back where it was, unless the person
 * has moved on. What they are reading by then stays in sight.
 */
export function keepCursor(isInert: Ref<boolean>) {
  const page = usePage()
  let place: Element | null
  watch(isInert, async (isNow) => {
    if (isNow) place = document.activeElement
    else {
      await nextTick()
      if (page.isTop() && document.activeElement === document.body)
        (place as HTMLElement).focus({ preventScroll: true })
    }
  })
}
