import { readonly, ref } from 'vue'

/** What is lower than this is a toolbar of the browser. */
const LOWEST_KEYBOARD_PX = 120

const current = ref(0)

/** How much of the page the open keyboard covers, in px; 0 when it is closed or the page has shrunk to make room. */
export const keyboardHeight = readonly(current)

function measure() {
  const viewport = globalThis.visualViewport
  if (!viewport) return
  const covered = Math.round(innerHeight - viewport.height * viewport.scale)
  current.value = covered < LOWEST_KEYBOARD_PX ? 0 : covered
}

globalThis.visualViewport?.addEventListener('resize', measure)

/** The key that ends a Chinese word does nothing else. Safari tells so by the code alone. */
export const endsWord = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229
