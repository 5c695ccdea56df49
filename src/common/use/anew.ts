/** Calls during a run share the next one: nobody gets an answer that was begun before their question. */
export function anew<Result>(run: () => Promise<Result>) {
  let current: Promise<Result> | undefined
  let next: Promise<Result> | undefined

  function start() {
    next = undefined
    current = run().finally(() => {
      current = undefined
    })
    return current
  }
  return () => {
    if (!current) return start()
    next ??= current.then(start, start)
    return next
  }
}
