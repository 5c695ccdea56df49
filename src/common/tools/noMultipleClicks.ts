const SHUT_MS = 500

/** What runs for which component. */
const running = new WeakMap<object, Set<unknown>>()

/**
 * For templates: `@click="$noMultipleClicks(pay, order)"`. While this handler of the component runs, and for at least
 * half a second, further taps on it do nothing; after a failure the next one counts at once. It knows the handler by the
 * function, so a new one for every tap (`() => pay(order)`) is not guarded.
 * A handler that leaves a sheet open returns without waiting for it.
 */
export async function $noMultipleClicks<Args extends unknown[]>(
  this: object,
  handler: (...args: Args) => unknown,
  ...args: Args
) {
  const handlers = running.get(this) ?? new Set()
  if (handlers.has(handler)) return
  running.set(this, handlers.add(handler))
  const rest = new Promise((resolve) => setTimeout(resolve, SHUT_MS))
  try {
    await handler(...args)
    await rest
  } finally {
    handlers.delete(handler)
  }
}
