const WITH_FEE = 1.066

/** What visitors pay for what the listener asks: the service adds its fee. */
export function withFee(price: unknown): string {
  const sum = Math.round(Number(price) * WITH_FEE * 100) / 100
  return Number.isFinite(sum) ? sum.toFixed(2) : '--'
}
