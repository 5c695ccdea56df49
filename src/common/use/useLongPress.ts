const PRESS_MS = 400
/** A finger is never quite still. */
const SLACK_PX = 10

/** For `v-bind`: a finger or the mouse rests on the element. Its lifting is no tap then, unless `onPress` gives false. */
export function useLongPress(onPress: (element: HTMLElement) => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  let isPressed = false
  const cancel = () => clearTimeout(timer)

  return {
    onPointerdown(event: PointerEvent) {
      if (!event.isPrimary || event.button !== 0) return
      const element = event.currentTarget as HTMLElement
      start = event
      isPressed = false
      timer = setTimeout(() => {
        isPressed = onPress(element) !== false
      }, PRESS_MS)
    },
    onClickCapture(event: Event) {
      if (isPressed) event.stopImmediatePropagation()
      isPressed = false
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
