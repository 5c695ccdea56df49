import { renderSVG } from 'uqr'

/** A code that a phone can read, as a data address. */
export const drawCode = (text: string) => `data:image/svg+xml;base64,${Buffer.from(renderSVG(text)).toString('base64')}`
