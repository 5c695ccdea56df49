export const DAY_S = 86_400

/** As the service counts: seconds since 1970. */
export const nowInSeconds = () => Math.floor(Date.now() / 1000)

/** As people read it, to the minute. */
export const writeTime = (seconds: number) => new Date(seconds * 1000).toLocaleString('sv').slice(0, 16)
