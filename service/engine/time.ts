export const HOUR_S = 3600
export const DAY_S = 24 * HOUR_S

/** As the service counts: seconds since 1970. */
export const nowInSeconds = () => Math.floor(Date.now() / 1000)
export const hoursAgo = (hours: number) => nowInSeconds() - hours * HOUR_S
/** The last one. */
export const midnight = () => Math.floor(new Date().setHours(0, 0, 0, 0) / 1000)

/** As people read it, to the minute, and the day alone. */
export const writeTime = (seconds: number) => new Date(seconds * 1000).toLocaleString('sv').slice(0, 16)
export const writeDay = (seconds: number) => writeTime(seconds).slice(0, 10)

/** How much is left, in the largest unit that fits. */
export function writeRest(seconds: number) {
  if (seconds > DAY_S) return `${Math.ceil(seconds / DAY_S)}天`
  return seconds > HOUR_S ? `${Math.ceil(seconds / HOUR_S)}小时` : `${Math.ceil(seconds / 60)}分钟`
}
