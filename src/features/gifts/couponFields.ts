/** Yuan as somebody typed them: at least so many, and cut to whole fen. */
export function tidyYuan(text: string, least: number) {
  const whole = Number(text)
  const amount = Number.isInteger(whole) ? whole : readDecimal(text)
  return Math.max(least, amount)
}

function readDecimal(text: string) {
  const [yuan, ...rest] = text
    .replace(/[^\d.]/g, '')
    .replace(/^\./, '')
    .split('.')
  return Number(`${yuan}.${rest.join('').slice(0, 2)}`) || 0
}

const MOST_HOURS = 72

export const tidyHours = (text: string) => Math.min(MOST_HOURS, Math.max(1, Number(text.replace(/\D/g, ''))))

/** Kinds of services by their number; 0 is for all of them. */
export const services = ['不限', '套餐', '通话', '文字']
const KINDS = [1, 2, 3]

/** What is chosen after a tap, in the service's order. */
export function toggleService(chosen: number[], tapped: number) {
  if (tapped === 0) return chosen.includes(0) ? [] : [0, ...KINDS]
  const kinds = KINDS.filter((kind) => chosen.includes(kind) !== (kind === tapped))
  return kinds.length === KINDS.length ? [0, ...kinds] : kinds
}
