import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { tellPaid, tellUnheard } from './goOn'
import { endHandOver, forgetWayBack } from './handOver'
import { openPayments } from './openPayments'
import { askUntilKnown, PayStatus, readOrderStatus, readRechargeStatus } from './orderStatus'

/** The window is back from a provider's page, where no payment sheet is: asks the service whether the order is paid. */
export async function comeBack() {
  const order_sn = takeReturn()
  if (!order_sn) return
  const readStatus = storage.get('czhi_type') ? readRechargeStatus : readOrderStatus
  endHandOver()
  forgetWayBack()
  const { id } = $user.userinfo
  const isSamePerson = () => id === $user.userinfo.id
  const status = await askUntilKnown(() => readStatus(order_sn), isSamePerson)
  if (!isSamePerson()) return
  if (status === undefined) return tellUnheard()
  if (status !== PayStatus.Paid) {
    openPayments.noteUnpaid({ order_sn })
    return showToast('未完成支付')
  }
  openPayments.remove({ order_sn })
  tellPaid('paid')
  $store.getWallet()
  events.emit('module_utterance_chat_refresh', {})
}

/** The order that this window left to pay. Given once. */
export function takeReturn() {
  const order_sn = storage.get('window_paying')
  storage.remove('window_paying')
  return order_sn
}
