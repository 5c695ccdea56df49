const PRESS_MS = 400
/** A finger is never quite still. */
const SLACK_PX = 10

/** For `v-bind`: a finger or the mouse rests on the element. */
export function useLongPress(onPress: (element: HTMLElement) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  const cancel = () => clearTimeout(timer)

  return {
    onPointerdown(event: PointerEvent) {
      if (!event.isPrimary || event.button !== 0) return
      const element = event.currentTarget as HTMLElement
      start = event
      timer = setTimeout(() => onPress(element), PRESS_MS)
    },
    onPointermove({ x, y }: PointerEvent) {
      if (Math.hypot(x - start.x, y - start.y) > SLACK_PX) cancel()
    },
    onPointerup: cancel,
    onPointercancel: cancel,
    onPointerleave: cancel,
    // The phone's own menu would cover ours.
    onContextmenu: (event: Event) => event.preventDefault(),
  }
}
