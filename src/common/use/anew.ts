/** Whoever asks gets what was begun after their question: while one run is under way, all share the next. */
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
