/** Calls within one moment share a single run: a page often has several reasons to load at once. */
export function together<Result>(run: () => Promise<Result>) {
  let next: Promise<Result> | undefined
  return () => {
    next ??= Promise.resolve().then(() => {
      next = undefined
      return run()
    })
    return next
  }
}
