/** Mobile numbers of the mainland. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** The service's own numbers for trying things out: 1021234, and behind it 1 to 1100. */
export function isNumberInSequence(text: string) {
  const rest = text.match(/^1021234(\d+)$/)?.[1]
  return rest !== undefined && Number(rest) >= 1 && Number(rest) <= 1100
}

/** A number as people paste it, or as the phone fills it in, without blanks and country code. */
export const tidyPhone = (text: string) =>
  text
    .replace(/[\s-]/g, '')
    .replace(/^(\+|00)86/, '')
    .slice(0, 11)
