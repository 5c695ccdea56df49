/*
 * Turns a stored order into what the app shows, as an entry in a list or with all its details.
 * Both first derive one state from refund, payment, completion, evaluation and running time; tips,
 * remaining time and buttons follow from that code, so a change in stateOf reaches them too. The
 * partner and the buttons also depend on who is looking. The order itself is not changed here, but
 * looking up the conversation of the two can open a hidden one in the world.
 */
import { chatBetween, openChat, viewOf } from '../chat/conversation'
import { nowInSeconds, writeRest, writeTime } from '../engine/time'
import type { Person, World } from '../engine/world'
import { numberOf } from '../people/person'
import { isCall } from '../prices/goods'
import { evaluationOf } from './evaluations'
import { endOf, endType, isPayable, isRunning, type Order, type OrderKind, wayOf } from './order'

/** Where a list's entry and an order's details hold what belongs to the kind. */
export const members: Record<OrderKind, string> = {
  1: 'order_data',
  2: 'exam_order',
  3: 'teacher_train',
  4: 'teacher_order',
  5: 'rec_logo',
  6: 'teacher_proof',
  7: 'course_order',
  8: 'promotion_order',
}

/**
 * Kind 1 has no name of its own here; its orders are described by wayOf instead.
 */
const kindNames: Record<OrderKind, string> = {
  1: '',
  2: '心理测试',
  3: '倾听师训练营',
  4: '用户推荐服务',
  5: '官方推荐标识',
  6: '时长证明',
  7: '课程',
  8: '推广套餐',
}

/** The states that the app knows, and 3 and 8, which it only names. */
export function stateOf(world: World, order: Order): [code: number, name: string] {
  // An open or accepted refund goes before everything else, as a paid order would otherwise still
  // read as running or completed. A refused one, with result 2, falls through to the ordinary
  // states.
  if (order.refund?.result === 0) return [7, '退款中']
  if (order.refund?.result === 1) return [8, '已退款']
  // An unpaid order that can no longer be paid counts as closed, without anything being written to
  // it.
  if (order.pay_status !== 1) return isPayable(order) ? [1, '待付款'] : [0, '交易关闭']
  // What is paid by the minute ends with the call.
  if (order.is_completed || order.minute_price) return [4, '交易完成']
  // Stands before the running check, so an order evaluated early reads 5 and not 2. A completed
  // one has already returned 4, which is why the buttons look for the evaluation themselves.
  if (evaluationOf(world, order)) return [5, '已评价']
  return isRunning(order) ? [2, '服务中'] : [3, '待确认']
}

/** An order as it stands in somebody's list. */
export function asEntry(world: World, order: Order, me: Person) {
  // An order without a kind is a listener's service. The kind also picks the key of the nested
  // part: kind 7 gives type 7 and a member course_order.
  const kind = order.kind ?? 1
  const buyer = world.people[order.by]
  return {
    type: kind,
    order_id: order.order_id,
    user_identity_id: buyer.identity_id,
    [members[kind]]: kind === 1 ? asService(world, order, me) : asOther(world, order, kind),
  }
}

/**
 * For what the service itself sells, running and unconfirmed mean nothing to the buyer: each paid
 * state below 7 reads 已支付, and only refunds keep their own names.
 */
function asOther(world: World, order: Order, kind: OrderKind) {
  const [code, name] = stateOf(world, order)
  return {
    create_date: writeTime(order.created_at),
    type_text: kindNames[kind],
    status_text: order.pay_status === 1 && code < 7 ? '已支付' : name,
    product_name: order.title,
    ...priceOf(order),
    button: { delete: code !== 1 },
  }
}

/**
 * Reading an entry may write to the world, because chatOf opens a conversation where the two have
 * none.
 */
function asService(world: World, order: Order, me: Person) {
  const [status_code, status_text] = stateOf(world, order)
  // The other side of the order: the listener for the buyer, the buyer for anyone else.
  const partner = world.people[order.by === me.id ? order.listener : order.by]
  return {
    order_id: order.order_id,
    user_id: order.by,
    from_id: order.listener,
    mark_id: chatOf(world, order),
    uid: order.by,
    fid: order.listener,
    service_id: order.goods_id,
    create_date: writeTime(order.created_at),
    end_type_text: wayOf(order),
    status_code,
    status_text,
    headimg: partner.headimg,
    nickname: partner.nickname,
    buy_time: timeOf(order),
    ...priceOf(order),
    pay_end_time_ms: isPayable(order) ? Math.max(0, order.payable_until * 1000 - Date.now()) : 0,
    pay_status: order.pay_status,
    is_evaluate: evaluationOf(world, order) ? 1 : 0,
    bottom_left_tip: tipOf(order, status_code),
    validity_day_text: validityOf(order, status_code),
    button: buttonsOf(world, order, me, status_code),
    cate: isCall(order) ? 'T' : 'W',
    end_type: endType(order),
    order_category: isCall(order) ? 1 : 0,
    money: order.pay_price,
    coupon_price: couponOf(order),
  }
}

/** What somebody may do about it now. */
function buttonsOf(world: World, order: Order, me: Person, code: number) {
  const isPaid = order.pay_status === 1
  // Paid and not completed, with no refund open or accepted. An order paid by the minute never
  // gets here, as its state is 4 once it is paid.
  const isOpen = code === 2 || code === 3 || code === 5
  // Whoever is not the buyer gets the listener's buttons, so callers must pass only somebody who
  // has to do with the order.
  if (order.by !== me.id)
    return {
      applyComplete: isOpen && !order.has_asked_completion,
      reopen_order: code === 4 && order.minutes > 0 && !order.is_reopened,
      delete: code !== 2 && code !== 7,
    }
  // A refused refund stays on the order: it can be read again through refundDetails, but
  // applyRefund does not come back.
  return {
    cancel: code === 1,
    payment: code === 1,
    contact_him: code === 1,
    delete: [0, 4, 5, 8].includes(code),
    applyRefund: isOpen && order.pay_price > 0 && !order.refund && !order.is_invoiced,
    refundDetails: order.refund !== undefined,
    complete: isOpen,
    evaluate: isPaid && (code === 3 || code === 4) && !evaluationOf(world, order),
  }
}

/** All that is known of an order, for both who have to do with it. */
export function asDetails(world: World, order: Order, me: Person) {
  const [status_code, status_text] = stateOf(world, order)
  const kind = order.kind ?? 1
  const buyer = world.people[order.by]
  // Orders for the service's own goods may have no listener. Names and pictures are then empty and
  // mark_id is 0, since chatOf needs both people.
  const listener: Person | undefined = world.people[order.listener]
  const isService = kind === 1
  // A pay_price of 0 reads as 无需支付 whatever the order was paid with. Of the kinds other than 1,
  // just 3 and 4 have an end_type; the others leave it undefined.
  return {
    order_id: order.order_id,
    status_code,
    status_text,
    pay_status: order.pay_status,
    pay_price: order.pay_price,
    money: order.pay_price,
    coupon_price: couponOf(order),
    payment_type_text: order.pay_price ? (order.paid_with ?? '') : '无需支付',
    end_type: isService ? endType(order) : { 3: 9, 4: 8 }[kind as number],
    end_type_name: order.title,
    end_type_text: isService ? wayOf(order) : '',
    type_text: kindNames[kind],
    order_category: isService && isCall(order) ? 1 : 0,
    cate: isService && isCall(order) ? 'T' : 'W',
    type: isService && isCall(order) ? 'T' : 'W',
    goods_id: order.goods_id,
    from_id: order.listener,
    mark_id: listener ? chatOf(world, order) : 0,
    teacher_nickname: listener?.nickname ?? '',
    teacher_headimg: listener?.headimg ?? '',
    user_nickname: buyer.nickname,
    user_headimg: buyer.headimg,
    user_number: numberOf(buyer),
    user: { nickname: buyer.nickname, headimg: buyer.headimg },
    buy_time: isService ? timeOf(order) : '',
    service_time: order.is_completed && order.minutes ? `${order.minutes}分钟` : '',
    chat_time: order.minutes,
    create_time: writeTime(order.created_at),
    pay_datetime: order.paid_at ? writeTime(order.paid_at) : '',
    validity: order.pay_status === 1 && isService ? writeTime(endOf(order)) : '',
    bottom_left_tip: tipOf(order, status_code),
    validity_day_text: validityOf(order, status_code),
    button: { cancel: status_code === 1 && order.by === me.id, payment: status_code === 1 && order.by === me.id },
  }
}

/**
 * What the coupon took off. Rounding to cents removes floating point remains: 0.3 - 0.1 gives
 * 0.19999999999999998, which becomes 0.2.
 */
const couponOf = ({ full_price, pay_price }: Order) => Math.round((full_price - pay_price) * 100) / 100

const priceOf = ({ pay_status, pay_price }: Order) => ({
  pay_price_pre_text: pay_status === 1 ? '实付' : '需付',
  pay_price_text: `￥${pay_price}`,
})

/**
 * Days count only where there are no minutes. 60 minutes bought 3 times give 60分钟（3次）, and 30 days
 * bought once give 30天.
 */
const timeOf = ({ minutes, days, count }: Order) =>
  `${minutes ? `${minutes}分钟` : `${days}天`}${count > 1 ? `（${count}次）` : ''}`

function tipOf(order: Order, code: number) {
  if (code === 1) return couponOf(order) ? `已用优惠券减￥${couponOf(order)}` : ''
  if (code === 3) return '服务已结束，请确认完成'
  if (code === 7) return '退款申请正在审核'
  // Once the order is completed there is nothing left to confirm, so the listener's request is no
  // longer mentioned.
  return order.has_asked_completion && code !== 4 ? '倾听师已申请完成' : ''
}

const validityOf = (order: Order, code: number) => (code === 2 ? `剩余${writeRest(endOf(order) - nowInSeconds())}` : '')

/** The conversation of the two. One that exists only for the order stands in nobody's list. */
function chatOf(world: World, { by, listener }: Order) {
  const [buyer, helper] = [world.people[by], world.people[listener]]
  // Looked up first, so that repeated reading of the same order does not open a second
  // conversation.
  const known = chatBetween(world, by, listener)
  if (known) return known.mark_id
  const chat = openChat(world, buyer, helper)
  // Hidden for both, or merely looking at an order would put an empty conversation into their
  // lists.
  for (const person of [buyer, helper]) viewOf(chat, person).is_hidden = true
  return chat.mark_id
}
