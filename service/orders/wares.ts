import { done, refuse, signedIn } from '../engine/subject'
import { providerOrder } from '../payments'
import { findWare, type WareCode } from '../prices/wares'
import { moveCoins } from '../wallet'
import { createOrder, markPaid } from './order'

/** Creates an order for something that the service itself sells. */
export const orderWare = (code: WareCode) =>
  signedIn(({ me, world }) => {
    const ware = findWare(world, code)
    if (!ware) return refuse('暂时无法购买')
    const order = createOrder(world, me, ware, { count: 1, coupon_id: 0 })
    return done({ order_id: order.order_id, pay_status: order.pay_status })
  })

/** Ordered and paid in one request: with coins at once, otherwise by the provider's app. */
export const orderAtOnce = signedIn((call) => {
  const { fields, me, world } = call
  const goods = findWare(world, fields.end_type) ?? world.goods[Number(fields.service_id)]
  if (!goods) return refuse('该服务已下架')
  const isPaidWithCoins = fields.type === 'ye'
  if (isPaidWithCoins && !moveCoins(world, me, -goods.price, goods.name)) return refuse('余额不足', 101)
  const order = createOrder(world, me, goods, { count: 1, coupon_id: 0 })
  if (isPaidWithCoins) {
    markPaid(call, order)
    return done()
  }
  const prepared = providerOrder(order.order_id, order.pay_price, order.title)
  return done({ wechat_app: prepared, app: prepared })
})
