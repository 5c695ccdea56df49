/** Mobile numbers of the mainland. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** A number as people paste it, or as the phone fills it in, without blanks and country code. */
export const tidyPhone = (text: string) =>
  text
    .replace(/[\s-]/g, '')
    .replace(/^(\+|00)86/, '')
    .slice(0, 11)
