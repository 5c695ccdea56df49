/** The service compares versions as decimal numbers without their first point. What is none is never newer. */
export const isNewer = (version: string, than: string) => sizeOf(version) > sizeOf(than)

const sizeOf = (version: string) => Number(version.replace('.', '') || Number.NaN)
