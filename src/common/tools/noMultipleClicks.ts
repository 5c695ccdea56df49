const SHUT_MS = 500

const busy = new WeakSet<object>()

/**
 * For templates: `@click="$noMultipleClicks(pay, order)"`. While a handler of the component runs, and for at least
 * half a second, further taps do nothing; after a failure the next one counts at once.
 * A handler that leaves a sheet open returns without waiting for it.
 */
export async function $noMultipleClicks<Args extends unknown[]>(
  this: unknown,
  handler: (...args: Args) => unknown,
  ...args: Args
) {
  const component = this instanceof Object ? this : handler
  if (busy.has(component)) return
  busy.add(component)
  const rest = new Promise((resolve) => setTimeout(resolve, SHUT_MS))
  try {
    await handler(...args)
    await rest
  } finally {
    busy.delete(component)
  }
}
