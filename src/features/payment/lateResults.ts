import { $store } from '@/common/store'
import { $user } from '@/common/user'
import { events } from '@/platform/events'
import { showModal, showToast } from '@/platform/messages'
import { storage } from '@/platform/storage'
import type { Order } from './executors'
import { tellPaid, tellUnheard } from './goOn'
import { endHandOver, forgetWayBack } from './handOver'
import { openPayments } from './openPayments'
import { askUntilKnown, PayStatus, readOrderStatus } from './orderStatus'
import { readRechargeStatus } from './rechargeStatus'

// A sheet tells what has become of its order. Whoever has left it before that, and has paid, reads so once: in the next
// sheet for the same, behind a provider's page from `comeBack`, or else from `tellLate`, wherever they are. After a reload
// it waits for that sheet, or for the chat in which the purchase was made.

/** What the sheets that are there sell, by name. */
const onSale = new Set<string>()
/** The order that `comeBack` asks about. */
let returned: string | undefined

/** The sheet is there, and tells. What this gives is run when it goes: from then on it is told here. */
export function tellInSheet(name: string, ask: (order: Order, isAwaited: () => boolean) => Promise<unknown>) {
  onSale.add(name)
  return async () => {
    onSale.delete(name)
    const left = openPayments.get(name)
    if (!left || left.isTold) return
    const isAwaited = () => openPayments.has(left) && !onSale.has(name)
    if ((await ask(left, isAwaited)) === PayStatus.Paid && isAwaited()) tellLate(left)
  }
}

/** What was paid in this conversation stands in it now. */
export async function tellLateIn(mark_id: string, isSeen: () => boolean) {
  for (const payment of openPayments.list()) {
    if (payment.chat?.split('/')[4] !== mark_id) continue
    if ((await readOrderStatus(payment.order_sn)) === PayStatus.Paid && isSeen()) tellLate(payment)
  }
}

function tellLate(order: Order) {
  if (order.order_sn === returned || !openPayments.has(order)) return
  openPayments.remove(order)
  $store.getWallet()
  const content = '您离开前的订单已支付，无需再次支付'
  showModal({ title: '支付成功', content, showCancel: false, confirmText: '我知道了' })
}

/**
 * The window is back from a provider's page, where no payment sheet is: asks the service whether the order is paid. Where
 * that does not say, the provider's word counts (`isReported`).
 */
export async function comeBack(isReported = false) {
  const order_sn = takeReturn()
  if (!order_sn) return
  const { kind } = openPayments.list().find((one) => one.order_sn === order_sn) ?? {}
  const readStatus = storage.get('czhi_type') ? readRechargeStatus : () => readOrderStatus(order_sn, kind)
  endHandOver()
  forgetWayBack()
  const { id } = $user.userinfo
  const isSamePerson = () => id === $user.userinfo.id
  returned = order_sn
  const status = (await askUntilKnown(readStatus, isSamePerson)) ?? (isReported ? PayStatus.Paid : undefined)
  returned = undefined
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
