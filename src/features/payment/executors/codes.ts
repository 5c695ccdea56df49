/** Of all payment requests. */
export const NOTHING_TO_PAY = 403
export const TOO_FEW_COINS = 402
/** Of requests that create the order, too. */
export const TOO_FEW_COINS_AT_ONCE = 101
/** WeChat must first say who pays. */
export const AUTHORISE_FIRST = 4006
