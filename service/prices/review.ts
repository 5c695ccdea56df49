import type { Reach } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { dropReview, handIn, type Review, reviewOf } from '../reviews'
import { toCents } from '../wallet'
import { type Goods, markCard, ownedBy, priceFor } from './goods'

const KIND = 'price'

/** Until somebody has looked at a new price, visitors see and pay the one before. */
export function askPrice(world: World, goods: Goods, wanted: number) {
  const price = toCents(wanted)
  goods.asked = price === goods.own ? undefined : price
  const isWaiting = reviewOf(world, KIND, goods.uid)?.result === 0
  const isWanted = waitingOf(world, goods.uid).length > 0
  if (isWanted && !isWaiting) handIn(world, KIND, goods.uid)
  if (!isWanted) dropReview(world, KIND, goods.uid)
}

const waitingOf = (world: World, uid: number) => ownedBy(world, { id: uid }).filter(({ asked }) => asked !== undefined)

/** The newest price is the one that its listener reads. */
export const newest = ({ own, asked = own }: Goods) => asked

/** 0 while a new price waits. */
export const statusOf = ({ asked }: Goods) => (asked === undefined ? 1 : 0)

/** All new prices of a listener are decided together. */
export function decidePrices(reach: Reach, { id, result, msg }: Review) {
  const { world } = reach
  const listener: Person = world.people[Number(id)]
  const waiting = waitingOf(world, listener.id)
  for (const goods of waiting) {
    if (result === 1) goods.own = newest(goods)
    goods.asked = undefined
    goods.price = priceFor(goods)
  }
  markCard(world, listener)
  const names = waiting.map(({ name }) => `“${name}”`).join('、')
  notify(reach, listener.id, {
    kind: 'system',
    title: '服务价格审核通知',
    text: result === 1 ? `${names}的新价格已通过审核` : `${names}的新价格未通过审核：${msg}`,
    jump_param: { jpush_type: 0, url: 'module_my/setPrice' },
  })
}
