export const DAY_S = 86_400

/** As the service counts: seconds since 1970. */
export const nowInSeconds = () => Math.floor(Date.now() / 1000)

/** As people read it, to the minute. */
export const writeTime = (seconds: number) => new Date(seconds * 1000).toLocaleString('sv').slice(0, 16)

/** How much is left, in the largest unit that fits. */
export function writeRest(seconds: number) {
  if (seconds > DAY_S) return `${Math.ceil(seconds / DAY_S)}天`
  return seconds > 3600 ? `${Math.ceil(seconds / 3600)}小时` : `${Math.ceil(seconds / 60)}分钟`
}
