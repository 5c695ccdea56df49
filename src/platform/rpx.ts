/** A length for inline styles, 750 to the width of the window. */
export const rpx = (size: number) => `calc(${size} * var(--rpx))`

/** The same length in pixels, for canvases and measured layouts. */
export const rpxToPixels = (size: number) => (size * Math.min(window.innerWidth, 600)) / 750
