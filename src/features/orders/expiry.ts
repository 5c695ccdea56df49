import { PayStatus, readOrderStatus } from '@/features/payment/orderStatus'
import { network } from '@/platform/device/network'
import { events } from '@/platform/events'
import { beingPaid } from './beingPaid'
import { closeOrder } from './orderActions'

/** Orders that have been closed here, or are about to be: two lists may show the same one. */
const expired = new Set<string>()

/** The time to pay is over. An order that is being paid stays open until its sheet has been left. */
export async function expireOrder(order_id: string) {
  if (expired.has(order_id)) return
  expired.add(order_id)
  await untilConnected()
  const mayClose = !beingPaid.has(order_id) || (await isLeftUnpaid(order_id))
  if (mayClose && (await closeOrder(order_id, { is_user_cancel: 0 }))) return
  expired.delete(order_id)
  // Perhaps in another window.
  if ((await readOrderStatus(order_id)) === PayStatus.Paid) events.emit('initOrderPay', order_id)
}

/** The closing was not asked for by the person: without a network it waits, and shows no error. */
const untilConnected = () =>
  new Promise<void>((resolve) => {
    if (network.isConnected) return resolve()
    const stop = network.onChange(() => {
      stop()
      resolve()
    })
  })

async function isLeftUnpaid(order_id: string) {
  await beingPaid.untilReleased(order_id)
  const status = await readOrderStatus(order_id)
  return typeof status === 'number' && status !== PayStatus.Paid
}
