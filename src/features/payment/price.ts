import { readAs } from '@/common/api/shape'
import { showToast } from '@/platform/messages'

/** Yuan are added and compared in fen: 2.01 less 1 is 1.01, not 1.0099999999999998. */
export const toFen = (yuan: number | string | undefined) => Math.round((readAs('number', yuan) ?? 0) * 100)

/** Asked before an order is made: nobody pays a price that has changed since they read it. */
export function isSamePrice(seen: number | string | undefined, now: number | string | undefined) {
  if (now !== undefined && toFen(seen) === toFen(now)) return true
  showToast('价格有更新，请确认后再支付')
  return false
}
