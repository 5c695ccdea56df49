import { api } from '@/common/api'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { store } from './state'

/** Reads the coins afresh, and gives them; when that fails, nothing is given and what is known stays. */
export async function getWallet() {
  const reply = await whileSignedIn(api.POSTWALLET())
  if (!reply || !reply.data) return
  store.wallet = reply.data
  return reply.data
}
