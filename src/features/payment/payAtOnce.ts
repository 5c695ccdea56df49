import { watch } from 'vue'
import type { Answer } from '@/common/api/reply'
import { hasSucceeded, tellFailure } from '@/common/api/success'
import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { showToast } from '@/platform/messages'
import type { Outcome } from './executors'
import { NOTHING_TO_PAY, TOO_FEW_COINS, TOO_FEW_COINS_AT_ONCE } from './executors/codes'
import { toFen } from './price'

interface Attempt {
  uid?: number
  before: number
  price: number
  isPaid?: boolean
}

/** The last attempt for each purchase that got no answer. Kept when the page closes: the person may open it again. */
const unheard = new Map<string, Attempt>()
// At every change of the balance: coins that the person buys later would hide what the attempt has cost.
watch(
  () => $store.wallet,
  (wallet) => {
    for (const attempt of unheard.values())
      if (attempt.uid === $user.userinfo.id) attempt.isPaid ||= hasFallen(attempt, fenIn(wallet))
  },
  { flush: 'sync' },
)

/**
 * For what is ordered and paid with coins in a single request, so that no order exists that could be paid again. When
 * no answer comes, the balance tells whether it was paid. If that shows only at the next attempt, nothing is sent and
 * the result is `free`. Nothing is sent either when the balance is too low.
 */
export async function payAtOnce(name: string, price: number | string, send: () => Promise<Answer>): Promise<Outcome> {
  const before = await readFen()
  if (before === undefined) {
    tellFailure(null)
    return 'unsent'
  }
  const last = unheard.get(name)
  unheard.delete(name)
  if (last?.isPaid && last.uid === $user.userinfo.id) return 'free'
  if (before < toFen(price)) return 'short'

  const own = { uid: $user.userinfo.id, before, price: toFen(price) }
  const reply = await send()
  if (reply === null) {
    if (hasFallen(own, await readFen())) return 'paid'
    unheard.set(name, own)
    showToast('还没有收到结果，请稍后再试，不会重复扣款')
    return 'unheard'
  }
  if (reply.code === NOTHING_TO_PAY) return 'free'
  if (reply.code === TOO_FEW_COINS || reply.code === TOO_FEW_COINS_AT_ONCE) return 'short'
  return hasSucceeded(reply) ? 'paid' : 'refused'
}

async function readFen() {
  const wallet = await $store.getWallet()
  return wallet && fenIn(wallet)
}

/** No number when the service tells none: then it decides by itself what can be paid. */
const fenIn = ({ money }: { money?: number | string }) => (money === undefined ? Number.NaN : toFen(money))

const hasFallen = ({ before, price }: { before: number; price: number }, now = before) =>
  price > 0 && before - now >= price
