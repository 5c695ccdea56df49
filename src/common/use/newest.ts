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
