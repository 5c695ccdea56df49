/*
 * Decides which goods count as packages and turns them into what the store shows. `isThere` is the
 * one gate, shared by the list and the lookup by id. The cards draw on the goods, on their seller
 * and on the orders and views in the world, and `asItem` extends what `asCard` has built.
 */
import type { World } from '../engine/world'
import type { Provider } from '../listeners/listener'
import { topicOf, topics } from '../listeners/topics'
import { byKind, type Goods, isForSale, orderType } from '../prices/goods'

declare module '../engine/world' {
  interface World {
    /** Views of each package since the world began. */
    packageViews: Record<number, number>
  }
  interface Person {
    /** Ids of the packages that this one has collected. */
    packages?: number[]
  }
}

export const ways = { text: '文字', voice: '语音', video: '视频' }

/** What listeners have designed comes before what all of them have. */
export const packagesIn = (world: World) =>
  Object.values(world.goods)
    .filter((goods) => isThere(world, goods))
    .sort(byKind)

/**
 * Goods with a `uid` of 0 belong to nobody and must stay out, because the functions below look up
 * a seller and read its `listener`.
 */
const isThere = (world: World, goods: Goods) => goods.least > 0 && goods.uid > 0 && isForSale(world, goods)

export function findPackage(world: World, id: unknown): Goods | undefined {
  // An id that is no number becomes NaN and finds nothing. Unknown and withdrawn packages both
  // give undefined, so callers treat them alike.
  const goods = world.goods[Number(id)]
  return goods && isThere(world, goods) ? goods : undefined
}

/**
 * The cast checks nothing at run time: `uid` must be that of a listener in `world.people`.
 */
export const sellerOf = (world: World, { uid }: Goods) => world.people[uid] as Provider

/** What a package is about: without a word of its listener, what they know best. */
export function categoryOf(world: World, goods: Goods) {
  // The listener's own choice wins. Otherwise their first subject leads to a topic by name, and
  // the first topic is the last resort, so callers can read `id` and `name` unchecked.
  const chosen = topics.find(({ id }) => id === goods.sort_id)
  if (chosen) return chosen
  const name = topicOf(sellerOf(world, goods).listener.subjects[0])
  return topics.find((topic) => topic.name === name) ?? topics[0]
}

export const logoOf = ({ id, logo }: Goods) => logo ?? `/uploads/goods/${id}.png`

/** A package as the store shows it. */
export function asCard(world: World, goods: Goods) {
  // The base figures follow from the id and so stay the same between requests: 302 gives 320 + 374
  // = 694 views and 56 purchases, to which real views and paid orders are added. Only packages
  // with an `info` keep their bare name and get an `origin_price`, 78 for a price of 60.
  const { id, name, price, minutes, way } = goods
  const [subject] = sellerOf(world, goods).listener.subjects
  const { info } = goods
  return {
    id,
    logo: logoOf(goods),
    title: info ? name : `${subject}·${name}`,
    page_view: 320 + ((id * 37) % 900) + (world.packageViews[id] ?? 0),
    buynums: ((id * 13) % 90) + Object.values(world.orders).filter((one) => one.goods_id === id && one.paid_at).length,
    price,
    origin_price: info ? Math.round(price * 1.3) : '',
    time: minutes,
    type_text: ways[way],
  }
}

export function asItem(world: World, goods: Goods) {
  // `buynums` is taken out because an item carries it as `buyNumber`. The `id` on the next line is
  // the seller's and goes out as `uid`, while the package's own comes with `card`.
  const { buynums, ...card } = asCard(world, goods)
  const { id, nickname, headimg, listener } = sellerOf(world, goods)
  const { price, least, days } = goods
  return {
    ...card,
    uid: id,
    type: orderType(goods),
    info: goods.info ?? `围绕“${listener.subjects[0]}”的长期陪伴，每次都由同一位老师接听。${listener.introduction}`,
    pc_num: least,
    tax_price: price,
    day: `${days}天`,
    buyNumber: buynums,
    nickname,
    headimg,
    sort_id: categoryOf(world, goods).id,
    unit_price_des: `￥${price}/次，${least}次起购`,
  }
}
