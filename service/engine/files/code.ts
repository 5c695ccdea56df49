/** The address of a picture that phones read as this text. */
export const codeFor = (text: string) => `/uploads/code/${encodeURIComponent(text)}.svg`
