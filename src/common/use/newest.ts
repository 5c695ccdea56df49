/**
 * The newest question counts, whatever becomes of it: for what is asked differently each time, such as a search.
 * `const [load, outdate] = newestQuestion(async (isNewest) => …)`: what a run has waited for is of use only while
 * `isNewest()`, that is until the next run, or until `outdate()`.
 */
export function newestQuestion<Args extends unknown[], Result>(
  run: (isNewest: () => boolean, ...args: Args) => Result,
) {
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
 * The newest answer counts: for what is asked in the same way again and again, such as a balance. A run is of use while
 * `isWanted()`, that is until a later one has brought something truthy, or until `outdate()`. So a later one that fails
 * does not cost what an earlier one still brings.
 */
export function newestAnswer<Args extends unknown[], Result>(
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
