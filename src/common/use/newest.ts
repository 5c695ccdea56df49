/**
 * Of several runs the newest counts: `const [load, outdate] = newest(async (isNewest) => …)`. What a run has waited for
 * is of use only while `isNewest()`: until the next run, or until `outdate()`.
 */
export function newest<Args extends unknown[], Result>(run: (isNewest: () => boolean, ...args: Args) => Result) {
  let latest = 0
  return [
    (...args: Args) => {
      const own = ++latest
      return run(() => own === latest, ...args)
    },
    () => void latest++,
  ] as const
}

/**
 * As `newest`, for what is read again and again: a run gives way once a later one has brought something, or after
 * `outdate()`. A later one that fails must not cost what an earlier one still brings.
 */
export function newestHeard<Args extends unknown[], Result>(
  run: (isWanted: () => boolean, ...args: Args) => Promise<Result>,
) {
  let latest = 0
  let oldestWanted = 0
  return [
    async (...args: Args) => {
      const own = ++latest
      const isWanted = () => own >= oldestWanted
      const result = await run(isWanted, ...args)
      if (result && isWanted()) oldestWanted = own
      return result
    },
    () => {
      oldestWanted = latest + 1
    },
  ] as const
}
