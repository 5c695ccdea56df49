/*
 * Takes an order's refund from the request to the decision. A request writes the refund onto the
 * order with result 0, hands in a review under the order's id and notifies the listener. The
 * answer comes from the listener through the opinion path or through the reviews table, and both
 * end in decide, which copies it to the order, moves coins where they are due and tells the buyer.
 */
import { done, type Reach, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { nowInSeconds, writeTime } from '../engine/time'
import type { World } from '../engine/world'
import { markAnswered, notify, ORDERS, REFUND } from '../notices/notice'
import { handIn, type Review, reviewOf } from '../reviews'
import { moveCoins, takeBack } from '../wallet'
import type { Order } from './order'

/** The buyer asks, the order's listener or the service's own people answer. */
export const refunds: Required<Pick<Subject, 'paths' | 'reviews'>> = {
  paths: {
    'order/Order/applyRefund': signedIn((call) => {
      const { fields, me, world } = call
      const order = world.orders[String(fields.order_id)]
      // Also refuses an unknown id, as undefined is not the id of anybody.
      if (order?.by !== me.id) return refuse('订单不存在')
      // A refused refund stays on the order, so each order gets one request at most.
      if (order.refund) return refuse('该订单已申请过退款')
      if (order.pay_status !== 1 || order.is_completed) return refuse('该订单不能申请退款')
      if (order.is_invoiced) return refuse('该订单已开具发票，不能退款')
      const reason = keepText(`${fields.cate}：${fields.content}`)
      // Only 1 means the wallet; a missing or unreadable choice becomes 2, the original payment
      // account.
      askRefund(call, order, reason, Number(fields.staus) === 1 ? 1 : 2)
      return done()
    }),
    'order/Order/getRefundDetails': signedIn(({ fields, me, world }) => {
      const order = world.orders[String(fields.order_id)]
      if (!order?.refund || ![order.by, order.listener].includes(me.id)) return refuse('没有退款记录')
      const { account, answer, asked_at, result } = order.refund
      return done({
        money: order.pay_price,
        end_type_text: order.title,
        staus_text: account === 1 ? 'Velqa钱包' : '原支付账户',
        time: writeTime(asked_at),
        type: result,
        why_content: answer,
      })
    }),
    'order/Refund/opinion': signedIn((call) => {
      const { fields, me, world } = call
      const order = world.orders[String(fields.order_id)]
      const review = reviewOf(world, 'refund', String(fields.order_id))
      // A result other than 0 means that somebody has decided already. Without this check a second
      // answer could move the coins again.
      if (order?.listener !== me.id || !review || review.result) return refuse('该退款申请已处理')
      // The result must be on the review before decide is called, because decide reads it there
      // and returns without one. Anything but 1 counts as a refusal.
      Object.assign(review, { result: Number(fields.end_staus) === 1 ? 1 : 2, msg: keepText(fields.end_opinion) })
      decide(call, review)
      return done()
    }),
  },
  reviews: { refund: decide },
}

export function askRefund(reach: Reach, order: Order, reason: string, account: 1 | 2) {
  order.refund = { asked_at: nowInSeconds(), reason, account, result: 0, answer: '' }
  // The order's id serves as the review's id, and decide finds the order by it.
  handIn(reach.world, 'refund', order.order_id)
  notify(reach, order.listener, requestOf(reach.world, order))
}

/** What the listener reads of it, and answers. */
export const requestOf = ({ people }: World, { order_id, by, title, pay_price, refund }: Order) => ({
  kind: 'order' as const,
  title: '退款申请',
  text: `${people[by].nickname}申请退回“${title}”的￥${pay_price}。${refund?.reason}`,
  message_type: REFUND,
  send_user_id: by,
  user_content: { order_id },
})

function decide(reach: Reach, { id, result, msg }: Review) {
  const { world } = reach
  const order = world.orders[id]
  if (!order.refund || !result) return
  Object.assign(order.refund, { result, answer: msg })
  markAnswered(world, order.order_id, REFUND, result)
  // Coins move for an accepted refund if the wallet was chosen or if coins paid for the order. A
  // buyer who paid with coins and chose account 2 therefore still gets coins.
  const isAccepted = result === 1
  if (isAccepted) takeBack(world, order.order_id)
  // What WeChat or Alipay gets back is theirs to tell.
  if (isAccepted && (order.refund.account === 1 || order.paid_with === 'Velqa豆支付'))
    moveCoins(world, world.people[order.by], order.pay_price, '退款', { why: 'refund', order_id: order.order_id })
  notify(reach, order.by, {
    kind: 'order',
    title: isAccepted ? '退款成功' : '退款未通过',
    text: `“${order.title}”${isAccepted ? `的￥${order.pay_price}已退回` : `的退款申请未通过：${msg}`}`,
    message_type: ORDERS,
  })
}
