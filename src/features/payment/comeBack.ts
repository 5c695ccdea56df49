import { $store } from '@/common/store'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { tellPaid } from './goOn'
import { endHandOver, forgetWayBack } from './handOver'
import { openPayments } from './openPayments'
import { PayStatus, readOrderStatus, readRechargeStatus } from './orderStatus'

const ATTEMPTS = 6
const ASK_AGAIN_MS = 600

/** The window is back from a provider's page, on one that sells nothing: the service is asked what was paid. */
export async function comeBack() {
  const order_sn = takeReturn()
  if (!order_sn) return
  const readStatus = storage.get('czhi_type') ? readRechargeStatus : readOrderStatus
  endHandOver()
  forgetWayBack()
  if (!(await isPaid(() => readStatus(order_sn)))) return showToast('未完成支付')
  openPayments.removeOrder(order_sn)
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

/** The service may hear of it later than the person. */
async function isPaid(readStatus: () => Promise<number | null>) {
  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    if (attempt) await new Promise((done) => setTimeout(done, ASK_AGAIN_MS))
    if ((await readStatus()) === PayStatus.Paid) return true
  }
  return false
}
