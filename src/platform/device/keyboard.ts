import { readonly, ref } from 'vue'

/** What is lower than this is a toolbar of the browser. */
const LOWEST_KEYBOARD_PX = 120

const current = ref(0)
const listeners = new Set<(px: number) => void>()

/** How much of the page the open keyboard covers, in px; 0 when it is closed or the page has shrunk to make room. */
export const height = readonly(current)

/** Returns what ends the subscription. */
export function onHeight(fn: (px: number) => void) {
  listeners.add(fn)
  return () => listeners.delete(fn)
}

function measure() {
  const viewport = globalThis.visualViewport
  if (!viewport) return
  const covered = Math.round(innerHeight - viewport.height * viewport.scale)
  const px = covered < LOWEST_KEYBOARD_PX ? 0 : covered
  if (px === current.value) return
  current.value = px
  for (const fn of [...listeners]) fn(px)
}

globalThis.visualViewport?.addEventListener('resize', measure)
