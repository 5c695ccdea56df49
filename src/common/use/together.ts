/** Whoever asks within one moment gets the same run: a page that shows often has several reasons to load. */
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
