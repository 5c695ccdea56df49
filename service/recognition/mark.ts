/*
 * Sells a recommendation mark for 30, 90 or 365 days and shows whether one is running. No end date
 * is stored on the person: both handlers ask runsUntil, which derives it from the paid orders, and
 * a new purchase is refused until that moment has passed.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds, writeDay } from '../engine/time'
import type { Person, World } from '../engine/world'
import { endOf } from '../orders/order'
import { findWare } from '../prices/wares'
import { orderFee, paidFees } from './fee'

const MARK_ORDER = 5
/**
 * The first product is the one preselected in the list, and its price is the one shown on its own.
 */
const products = [
  { id: 1, name: '30天', price: 88, days: 30 },
  { id: 2, name: '90天', price: 238, days: 90 },
  { id: 3, name: '一年', price: 888, days: 365 },
]

/** The service recommends a listener for some time. */
export const mark: Required<Pick<Subject, 'paths'>> = {
  paths: {
    'teacher/RecLogo/getConfig': signedIn(({ me, world }) => {
      const end = runsUntil(world, me)
      return done({
        head: '让第一次来的人，更放心地找到你',
        adv: '/uploads/banner/官方推荐.png',
        title: '开通后你会得到',
        content: [
          '名片和主页上的“官方推荐”标识，一眼可见。',
          '搜索和匹配时，同等条件下优先展示。',
          '到期前三天提醒，不会自动续费。',
        ],
        is_order: end ? 2 : 1,
        tip: end ? `已开通，有效期至${writeDay(end)}` : '立即开通',
        product: { price: products[0].price },
        product_list: products.map(({ days: _, ...product }, place) => ({ ...product, activa: place === 0 })),
      })
    }),
    'teacher/RecLogo/create': signedIn((call) => {
      const { fields, me, world } = call
      const ware = findWare(world, 'MARK')
      // A missing or malformed id becomes NaN, which equals no product id, so the request is
      // refused.
      const product = products.find(({ id }) => id === Number(fields.id))
      if (!ware || !product) return refuse('请选择服务项目')
      if (runsUntil(world, me)) return refuse('官方推荐标识还在有效期内')
      const { price, days } = product
      // The product's price and days replace those of the ware, while its id stays. The joined
      // name keeps waiting orders for different durations apart in orderFee.
      return orderFee(call, { ...ware, name: `${ware.name} ${product.name}`, price, days }, { kind: MARK_ORDER })
    }),
  },
}

/** In seconds since 1970; nothing when there is none. */
function runsUntil(world: World, me: Person) {
  // paidFees puts the latest payment first, so that order alone decides. An end equal to the
  // current second counts as over.
  const [order] = paidFees(world, me, findWare(world, 'MARK'))
  const end = order ? endOf(order) : 0
  return end > nowInSeconds() ? end : undefined
}
