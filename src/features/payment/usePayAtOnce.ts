import { watch } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import type { Outcome } from './executors'
import { NOTHING_TO_PAY, TOO_FEW_COINS, TOO_FEW_COINS_AT_ONCE } from './executors/codes'
import { toFen } from './price'

/**
 * For what is ordered and paid with coins in a single request: there is no order that could be paid again. After silence
 * the balance tells whether it was paid; if that shows only at the next attempt, nothing is sent and it was `free`.
 * Nor is anything sent when the balance is too low.
 */
export function usePayAtOnce() {
  /** An attempt whose answer was not heard. */
  let open: { uid?: number; before: number; price: number; isPaid?: boolean } | undefined
  // Whoever buys coins before the next attempt hides what it has cost.
  watch(
    () => $store.wallet,
    (wallet) => {
      if (open && open.uid === $user.userinfo.id) open.isPaid ||= hasFallen(open, fenIn(wallet))
    },
    { flush: 'sync' },
  )

  return async function payAtOnce(price: number | string, send: () => Promise<Answer>): Promise<Outcome> {
    const before = await readFen()
    if (before === undefined) {
      tellFailure(null)
      return 'unsent'
    }
    const wasPaid = open?.uid === $user.userinfo.id && open?.isPaid
    open = undefined
    if (wasPaid) return 'free'
    if (before < toFen(price)) return 'short'

    const attempt = { uid: $user.userinfo.id, before, price: toFen(price) }
    const reply = await send()
    if (reply === null) {
      if (hasFallen(attempt, await readFen())) return 'paid'
      open = attempt
      showToast('还没有收到结果，请稍后再试，不会重复扣款')
      return 'unheard'
    }
    if (reply.code === NOTHING_TO_PAY) return 'free'
    if (reply.code === TOO_FEW_COINS || reply.code === TOO_FEW_COINS_AT_ONCE) return 'short'
    return hasSucceeded(reply) ? 'paid' : 'refused'
  }
}

async function readFen() {
  const wallet = await $store.getWallet()
  return wallet && fenIn(wallet)
}

/** No number when the service tells none: then it decides by itself what can be paid. */
const fenIn = ({ money }: { money?: number | string }) => (money === undefined ? Number.NaN : toFen(money))

const hasFallen = ({ before, price }: { before: number; price: number }, now = before) =>
  price > 0 && before - now >= price
