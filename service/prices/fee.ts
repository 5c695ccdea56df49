import { SERVICE_FEE, toCents } from '../wallet'

/** What a visitor pays for what a listener asks. */
export const withFee = (own: number) => toCents(own * (1 + SERVICE_FEE))

/** What a listener asks so that a visitor pays this much, or a cent less where no price gives just that. */
export function withoutFee(price: number) {
  const own = toCents(price / (1 + SERVICE_FEE))
  return withFee(own) > toCents(price) ? toCents(own - 0.01) : own
}
