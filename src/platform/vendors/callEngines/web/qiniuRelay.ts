/**
 * Renames picture settings to the keys the browser's engine reads, so that fps 15 becomes
 * videoFrameRate 15.
 */
export interface RelaySettings {
  width?: number
  height?: number
  fps?: number
  kbps?: number
  minRate?: number
  maxRate?: number
  holdLastFrame?: boolean
  background?: { url: string; w: number; h: number; x: number; y: number }
}

/** The browser's engine has other names for the same. */
export function toRelay({ width, height, fps, kbps, minRate, maxRate, holdLastFrame, background }: RelaySettings) {
  const { url, w = 0, h = 0, x = 0, y = 0 } = background ?? {}
  // A background without a url is left out; with one, missing sizes and offsets become 0.
  return {
    ...{ width, height, holdLastFrame, videoFrameRate: fps, bitrate: kbps, minBitrate: minRate, maxBitrate: maxRate },
    ...(url && { background: { url, width: w, height: h, x, y } }),
  }
}
