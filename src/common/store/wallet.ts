import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { store } from './state'

/** The coins, as `money`: unknown until it has been read. */
const Wallet = shape({ money: 'value' })
export type Wallet = Shaped<typeof Wallet>

/** Reads the coins afresh, and gives them; when that fails, nothing is given and what is known stays. */
export async function getWallet() {
  const reply = await whileSignedIn(api.POSTWALLET({}, Wallet))
  if (!reply?.data) return
  store.wallet = reply.data
  return reply.data
}
