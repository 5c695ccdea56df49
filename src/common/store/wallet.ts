import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { newestAnswer } from '@/common/use/newest'
import { session } from '@/common/user/state'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { store } from './state'

/** Unknown until it has been read. */
const Wallet = shape({
  /** Coins. */
  money: 'value',
  /** What a listener has earned, in yuan: all of it, what can be withdrawn now, and what waits for its settlement. */
  estimateIncomeBalance: 'value',
  incomeBalance: 'value',
  pendingIncomeBalance: 'value',
})
export type Wallet = Shaped<typeof Wallet>

/** Reads them afresh, and gives them; when that fails, nothing is given and what is known stays. */
export const [getWallet] = newestAnswer(async (isWanted) => {
  const reply = await whileSignedIn(api.POSTWALLET({ uid: session.userinfo.id }, Wallet))
  if (reply?.data && isWanted()) store.wallet = reply.data
  return reply?.data
})

/** For when coins may have come or gone unseen: whoever has seen them sees the new sum. */
export function refreshWallet() {
  if (session.token && store.wallet.money !== undefined) getWallet()
}
