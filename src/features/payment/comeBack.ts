import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { tellPaid } from './goOn'
import { endHandOver, forgetWayBack } from './handOver'
import { openPayments } from './openPayments'
import { PayStatus, readOrderStatus, readRechargeStatus } from './orderStatus'

/** The service may hear of a payment later than the person. */
const PATIENCE_MS = 3000
const ASK_AGAIN_MS = 600
const RETRY_MS = 3000

/** The window is back from a provider's page, on one that sells nothing: the service is asked what was paid. */
export async function comeBack() {
  const order_sn = takeReturn()
  if (!order_sn) return
  const readStatus = storage.get('czhi_type') ? readRechargeStatus : readOrderStatus
  endHandOver()
  forgetWayBack()
  const isPaid = await askUntilKnown(() => readStatus(order_sn))
  if (isPaid === undefined) return
  if (!isPaid) {
    openPayments.noteUnpaid({ order_sn })
    return showToast('未完成支付')
  }
  openPayments.remove({ order_sn })
  tellPaid('paid')
  $store.getWallet()
  events.emit('module_utterance_chat_refresh', {})
}

/** The order for which this window was away, told once. */
export function takeReturn() {
  const order_sn = storage.get('window_paying')
  storage.remove('window_paying')
  return order_sn
}

/** Silence is no answer: it may have been paid. Nothing when somebody else is here by then. */
async function askUntilKnown(readStatus: () => Promise<number | null>) {
  const { id } = $user.userinfo
  const end = Date.now() + PATIENCE_MS
  while (id === $user.userinfo.id) {
    const status = await readStatus()
    if (status === PayStatus.Paid) return true
    if (status !== null && Date.now() >= end) return false
    await new Promise((done) => setTimeout(done, status === null ? RETRY_MS : ASK_AGAIN_MS))
  }
}
