/** Of all payment requests. */
export const NOTHING_TO_PAY = 403
export const TOO_FEW_COINS = 402
