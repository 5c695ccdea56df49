import { api } from '@/common/api'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { store } from './state'

/** Reads the coins afresh; what is known stays when that fails. */
export async function getWallet() {
  const reply = await whileSignedIn(api.POSTWALLET())
  if (reply && reply.data) store.wallet = reply.data
}
