import type { World } from '../engine/world'
import type { Goods } from './goods'

/** What the service itself sells, by the code that the app orders it by: most of it to listeners. */
const wares = {
  JSBZY: { name: '解锁用户推荐服务', price: 30, days: 30 },
  SLY: { name: 'Velqa优质倾听师训练营', price: 299, days: 365 },
  /** As many as yuan are paid. */
  C: { name: 'Velqa豆充值', price: 1, days: 0 },
  COURSE: { name: '课程', price: 99, days: 365 },
  ALLTC: { name: '文字和通话成长套餐服务保证金', price: 300, days: 0 },
  WZTC: { name: '文字成长套餐服务保证金', price: 200, days: 0 },
  THTC: { name: '通话成长套餐服务保证金', price: 200, days: 0 },
  MLFW: { name: '文字和通话命理套餐服务保证金', price: 300, days: 0 },
  WZML: { name: '文字命理套餐服务保证金', price: 200, days: 0 },
  THML: { name: '通话命理套餐服务保证金', price: 200, days: 0 },
  PROMOTION: { name: '推广服务', price: 199, days: 7 },
  EXCELLENT: { name: '优秀倾听师认证', price: 199, days: 0 },
  SUPERVISOR: { name: '督导师认证', price: 399, days: 0 },
  PROOF: { name: '个案时长证明', price: 20, days: 0 },
  /** For a month; longer ones have prices of their own. */
  MARK: { name: '官方推荐标识', price: 88, days: 30 },
}

export type WareCode = keyof typeof wares

const FIRST_ID = 9001

/** They stand in the price list beside those of the listeners, with nobody's id. */
export function stockWares(world: World) {
  for (const [place, ware] of Object.values(wares).entries()) {
    const goods: Goods = { id: FIRST_ID + place, uid: 0, way: 'text', minutes: 0, least: 0, own: ware.price, ...ware }
    world.goods[goods.id] = goods
  }
}

export function findWare({ goods }: World, code: unknown): Goods | undefined {
  const place = Object.keys(wares).indexOf(String(code))
  return place < 0 ? undefined : goods[FIRST_ID + place]
}
