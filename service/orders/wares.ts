import { done, refuse, signedIn } from '../engine/subject'
import { providerOrder } from '../payments'
import { cashierAddress, cashierForm, forBridge } from '../payments/cashier'
import { findWare, type WareCode } from '../prices/wares'
import { moveCoins } from '../wallet'
import { createOrder, markPaid, type OrderKind } from './order'

/** Deposits and coins have lists of their own. */
const kinds: Partial<Record<WareCode, OrderKind>> = { SLY: 3, JSBZY: 4, COURSE: 7 }

/** Creates an order for something that the service itself sells. */
export const orderWare = (code: WareCode) =>
  signedIn(({ me, world }) => {
    const ware = findWare(world, code)
    if (!ware) return refuse('暂时无法购买')
    const order = createOrder(world, me, ware, { count: 1, coupon_id: 0, kind: kinds[code] })
    return done({ order_id: order.order_id, pay_status: order.pay_status })
  })

/** A deposit, ordered and paid in one request: with coins at once, otherwise by the provider's app. */
export const orderAtOnce = signedIn((call) => {
  const { fields, me, world } = call
  const ware = findWare(world, fields.end_type)
  if (!ware) return refuse('该服务已下架')
  if (fields.pay_type === 'wechat_mp' && !fields.openid) return refuse('请先授权', 4006)
  const isPaidWithCoins = fields.type === 'ye'
  if (isPaidWithCoins && !moveCoins(world, me, -ware.price, ware.name)) return refuse('余额不足', 101)
  const order = createOrder(world, me, ware, { count: 1, coupon_id: 0 })
  if (isPaidWithCoins) {
    markPaid(call, order)
    return done()
  }
  return done(prepare(fields, providerOrder(order.order_id, order.pay_price, order.title)))
})

/** For each channel what it needs. */
function prepare({ pay_type }: { pay_type?: unknown }, order: string): unknown {
  const ways = { return_url: '/', quit_url: '/' }
  switch (pay_type) {
    case 'wechat_mp':
      return { jsApiParameters: forBridge(order), wechatMp: forBridge(order) }
    case 'wechat_wap':
      return cashierAddress('wechat', order, ways)
    case 'wechat_scan':
      return { qr_url: cashierAddress('wechat', order) }
    case 'alipay_wap':
    case 'alipay_web':
      return cashierForm(order, ways)
    default:
      return { wechat_app: order, app: order }
  }
}
