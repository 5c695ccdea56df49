/*
 * Takes a purchase from the offer to its payment and gathers the paths, tables and starting data
 * of orders. A listener's service is usually created unpaid; a payment path then finds it by
 * order_sn, checks it in payable and either moves coins at once or prepares a provider's payment,
 * whose result comes in later through payments. Both ways end in markPaid, which ignores an order
 * already paid. The conversation paths show which orders still run between two members and let the
 * buyer pause a text service.
 */
import { inChat } from '../chat/conversation'
import { countOf } from '../coupons'
import { concerning, done, type Reach, refuse, type Signed, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { nowInSeconds, writeTime } from '../engine/time'
import type { World } from '../engine/world'
import { providerOrder } from '../payments'
import { cashierAddress, cashierForm, forBridge } from '../payments/cashier'
import { numberOf } from '../people/person'
import { findGoods, type Goods, isCall } from '../prices/goods'
import { moveCoins } from '../wallet'
import { afterwards, findOrder } from './afterwards'
import { addCast } from './cast'
import { evaluations } from './evaluations'
import { minutesLeft, orderMinutes } from './minutes'
import { createOrder, endOf, endType, markPaid, type Order, quote, running, textOrder, whyNotPayable } from './order'
import { refunds } from './refunds'
import { orderAtOnce, orderWare } from './wares'

/** For what somebody wants to buy. */
const offered = concerning(({ fields, world }) => findGoods(world, fields.service_id), '该服务已下架')

/** Whatever is bought, from the offer to the payment, and what becomes of it. */
export const orders: Subject = {
  paths: {
    ...afterwards.paths,
    ...refunds.paths,
    ...evaluations.paths,
    'order/Order/getMarkOrder': inChat(({ world, chat }) => {
      const now = running(world, ...chat.members)
      // The > binds tighter than ===, so whether least is above 0 is compared with isPackage: a
      // least of 0 matches find(way, false).
      const find = (way: Goods['way'], isPackage: boolean) =>
        now.find((order) => order.way === way && order.least > 0 === isPackage)
      const text = textOrder(world, chat.members)
      const textPackage = find('text', true)
      const call = find('voice', false)
      const callPackage = find('voice', true)
      const video = find('video', false) ?? find('video', true)
      // A single call goes before a package, the same preference that orderForCall has.
      const used = call ?? callPackage
      return done({
        text_order: { msg: text ? shortTime(endOf(text)) : '' },
        package_text_order: {
          status: textPackage ? 1 : 0,
          msg: textPackage ? `文字套餐有效期至${shortTime(endOf(textPackage))}` : '',
        },
        text_pause_order: {
          pause_button: text?.paused_at ? 0 : 1,
          pause_status_msg: text?.paused_at ? '文字订单已暂停' : '',
          pause_msg: '',
        },
        call: {
          placing_phone: world.people[chat.members[0]].phone,
          call_status: call ? 1 : 0,
          call_package_status: callPackage ? 1 : 0,
          order_id: used?.order_id ?? '',
          rtime: used ? `${minutesLeft(used)}分` : '',
          ftime: used ? shortTime(endOf(used)) : '',
          is_first_order_call: used?.full_price === 0 ? 1 : 0,
        },
        video: { status: video ? 1 : 0, time_minutes: video ? minutesLeft(video) : 0 },
      })
    }),

    'order/Order/pauseOrder': inChat(({ world, chat, fields, me }) => {
      const order = textOrder(world, chat.members)
      if (order?.by !== me.id) return refuse('没有进行中的文字订单')
      const pauses = Number(fields.op) === 1
      // A second request to pause keeps the first moment, so the time that has already stood still
      // is not lost.
      if (pauses) order.paused_at ??= nowInSeconds()
      else if (order.paused_at) {
        // The pause is moved into paid_at, and paused_at must then be cleared, or endOf would add
        // the pause a second time. An order paid at 1000 that lasts 3600 seconds, paused at 1600
        // and resumed at 1900, gets a paid_at of 1300 and ends at 4900 instead of 4600.
        order.paid_at += nowInSeconds() - order.paused_at
        order.paused_at = undefined
      }
      return done({ showpause: pauses ? 0 : 1 })
    }),

    'order/Order/isOrder': signedIn(({ fields, me, world }) => {
      const goods = findGoods(world, fields.service_id)
      if (!goods) return refuse('该服务已下架', 0, { is_order_code: 1 })
      if (goods.uid === me.id) return refuse('不能购买自己的服务', 0, { is_order_code: 1 })
      const runs = running(world, me.id, goods.uid).some((order) => order.goods_id === goods.id)
      // Only calls are held back; a text service can be bought again while it runs.
      if (runs && isCall(goods)) return refuse('您购买的通话服务还没有用完，可以直接拨打', 0, { is_order_code: 0 })
      return done()
    }),

    'order/Order/getOrderConfirm': offered(({ fields, me, world }, goods) => {
      const count = countOf(fields, goods)
      // A missing or unreadable coupon_id becomes 0, which quote takes as no coupon. Sums are made
      // in whole fen: 3 units at 19.9 are 5970, and a coupon of 10 leaves 4970, returned as 49.7.
      const { fault, full_price, pay_price } = quote(world, me, goods, count, Number(fields.coupon_id) || 0)
      if (fault) return refuse(fault)
      const { headimg, nickname } = world.people[goods.uid]
      return done({
        teacher: { headimg, nickname, number: numberOf({ id: goods.uid }) },
        confirm_service: {
          name: { text: '文字', voice: '语音通话', video: '视频通话' }[goods.way],
          service_package_name: goods.least ? goods.name : '',
          service_minute: goods.minutes ? `${goods.minutes * count}分钟` : '',
          service_day: goods.days ? `${goods.days}天` : '',
          unit_price_des: goods.least ? `￥${goods.price}/次，${goods.least}次起购` : '',
          discount_tip: '',
        },
        pay_price,
        origin_price_show: pay_price < full_price ? full_price : '',
        is_define: goods.least ? 1 : 0,
        end_type: endType(goods),
        order_category: isCall(goods) ? 1 : 0,
        placing_phone: me.phone,
      })
    }),

    'order/Order/create'(call) {
      if (call.fields.pay_type) return orderAtOnce(call)
      // A listener calls under what the user has bought.
      if (Number(call.fields.teacher_id) === call.me?.id) return refuse('对方没有可用的通话订单')
      return orderService(call)
    },
    'teacher/TeacherOrder/create': orderWare('JSBZY'),
    'teacher/TeacherTrain/create': orderWare('SLY'),

    'payment/Balance/pay': payable((call, order) => {
      const { me, world } = call
      // Coins move before the order is marked: when they do not suffice, the refusal leaves it
      // unpaid and open to another try.
      if (!moveCoins(world, me, -order.pay_price, order.title, { order_id: order.order_id }))
        return refuse('余额不足', 402)
      order.paid_with = 'Velqa豆支付'
      markPaid(call, order)
      return done()
    }),
    'payment/Wechat/wechatAppv2': payable((_, order) => done({ wechatApp: forProvider(order) })),
    'payment/Alipay/app': payable((_, order) => done({ app: forProvider(order, '支付宝支付') })),
    'payment/Wechat/wechatWap': payable(({ fields }, order) =>
      done({ h5_url: cashierAddress('wechat', forProvider(order), fields) }),
    ),
    'payment/Wechat/wechatScan': payable(({ fields }, order) => {
      // Another phone opens it.
      const address = new URL(cashierAddress('wechat', forProvider(order)), String(fields.return_url))
      return done({ wechatScan: { code_url: address.href } })
    }),
    'payment/Wechat/wechatMp': (call) => (call.fields.pay_type ? orderAtOnce(call) : payInWechat(call)),
    'payment/Alipay/wap': payable(({ fields }, order) =>
      done({ wap: cashierForm(forProvider(order, '支付宝支付'), fields) }),
    ),
    'payment/Alipay/web': payable(({ fields }, order) =>
      done({ web: cashierForm(forProvider(order, '支付宝支付'), fields) }),
    ),
    'order/Order/exitPay': signedIn(() => done()),
  },
  tables: () => ({ orders: {}, ...evaluations.tables() }),
  cast(world) {
    evaluations.cast(world)
    addCast(world)
  },
  scenes: { ordered: orderCalls },
  reviews: refunds.reviews,
  payments: {
    order(reach, { order_sn, result }) {
      const order = reach.world.orders[order_sn]
      // Results may come twice or out of order: markPaid returns at once for a paid order, and a
      // late failure cannot undo one. A failed order has 0, which isPayable still admits until
      // payable_until.
      if (result === 'paid') markPaid(reach, order)
      else if (order.pay_status !== 1) order.pay_status = 0
    },
  },
}

/** A package of calls and a video call of 15 run with 27. */
function orderCalls(world: World) {
  // markPaid needs a reach to send through; this one drops whatever is sent, since nobody is
  // connected while a scene is set up.
  const quietly: Reach = { world, send() {}, after() {}, isOnline: () => false }
  for (const [id, count] of [
    [2705, 3],
    [2703, 1],
  ])
    markPaid(quietly, createOrder(world, world.people[15], world.goods[id], { count, coupon_id: 0 }))
}

/** One of a listener's services, to be paid by its number. */
const orderService = offered((call, goods) => {
  // Goods paid by the minute leave before count and coupon are read, as takeMinute charges for
  // them while the call runs.
  if (goods.isMinute) return orderMinutes(call, goods)
  const { fields, me, world } = call
  const count = countOf(fields, goods)
  const coupon_id = Number(fields.coupon_id) || 0
  // createOrder quotes again but ignores the fault and would simply charge the full price, so a
  // coupon that does not fit has to be refused here.
  const { fault } = quote(world, me, goods, count, coupon_id)
  if (fault) return refuse(fault)
  const chat_id = Number(fields.chat_id) || 0
  const order = createOrder(world, me, goods, {
    count,
    coupon_id,
    chat_id,
    note: keepText(fields.me_content ?? ''),
  })
  return done({ order_id: order.order_id, pay_status: order.pay_status })
})

/** For an own order with something left to pay. */
function payable(handler: (call: Signed, order: Order) => ReturnType<typeof refuse>) {
  return signedIn((call) => {
    const { fields, me, world } = call
    const order = findOrder(world, me, fields.order_sn)
    if (order?.by !== me.id) return refuse('订单不存在')
    if (order.pay_status === 1) return refuse('订单已支付', 403)
    const fault = whyNotPayable(world, order)
    if (fault) return refuse(`${fault}，请重新下单`)
    if (order.pay_price > 0) return handler(call, order)
    markPaid(call, order)
    return refuse('无需支付', 403)
  })
}

/**
 * Without an openid it refuses before forProvider runs, so paid_with stays as it was.
 */
const payInWechat = payable(({ fields }, order) =>
  fields.openid ? done({ wechatMp: forBridge(forProvider(order)) }) : refuse('请先授权', 4006),
)

/**
 * Records the chosen way when payment begins, not when it succeeds, so a later choice of another
 * way replaces it.
 */
function forProvider(order: Order, paid_with: Order['paid_with'] = '微信支付') {
  order.paid_with = paid_with
  return providerOrder(order.order_id, order.pay_price, order.title)
}

/** Without the year. */
const shortTime = (seconds: number) => writeTime(seconds).slice(5)
