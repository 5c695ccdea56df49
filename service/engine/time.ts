export const DAY_S = 86_400

/** As the service counts: seconds since 1970. */
export const nowInSeconds = () => Math.floor(Date.now() / 1000)
