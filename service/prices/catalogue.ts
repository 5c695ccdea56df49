import type { Person, World } from '../engine/world'
import { type Goods, goodsOf, isCall, orderType } from './goods'

const categories: [way: Goods['way'], name: string][] = [
  ['text', '文字'],
  ['voice', '通话'],
  ['video', '视频'],
]

/** Kinds of services, as coupons and links name them. */
const kinds: Record<number, (goods: Goods) => boolean> = {
  1: ({ least }) => least > 0,
  2: (goods) => isCall(goods) && !goods.least,
  3: (goods) => !isCall(goods) && !goods.least,
  11: ({ way }) => way === 'video',
}

/** What somebody sells, as the picker shows it: what was asked for stands chosen, else the first. */
export function listCategories(world: World, seller: Person, id: number, kind: number) {
  const goods = goodsOf(world, seller)
  const asked = goods.find((one) => one.id === id) ?? goods.find(kinds[kind] ?? (() => true))
  return categories.flatMap(([way, name]) => {
    const own = goods.filter((one) => one.way === way)
    if (!own.length) return []
    const chosen = asked?.way === way ? asked : own[0]
    const list = own.map((one) => ({ ...asService(one), is_select: one === chosen ? 1 : 0 }))
    return {
      name,
      is_select: asked?.way === way ? 1 : 0,
      single: list.filter(({ is_define }) => !is_define),
      multiple: list.filter(({ is_define }) => is_define),
    }
  })
}

function asService(goods: Goods) {
  const { id, name, price, minutes, days, least } = goods
  const span = minutes ? `${minutes}分钟` : `${days}天`
  return {
    id,
    type: orderType(goods),
    name: name.replace(` ${span}`, ''),
    name_des: span,
    new_name_des: least && minutes ? `每次${span}，${days}天内有效` : '',
    discount_des: price ? '' : '免费',
    unit_price_des: least ? `￥${price}/次，${least}次起购` : '',
    logo: least ? (goods.logo ?? `/uploads/goods/${id}.png`) : '',
    price,
    is_define: least ? 1 : 0,
    pc_num: least,
    day: days,
    minutes,
  }
}
