/** Handles a burst of calls once: `ms` after the last one, with what that one brought. */
export function lastOfBurst<Given extends unknown[]>(ms: number, handle: (...given: Given) => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const later = (...given: Given) => {
    clearTimeout(timer)
    timer = setTimeout(handle, ms, ...given)
  }
  return Object.assign(later, { cancel: () => clearTimeout(timer) })
}
