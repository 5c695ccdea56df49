import { nextId } from '../engine/lists'
import type { Reach } from '../engine/subject'
import { keepText } from '../engine/text'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { withFee } from '../prices/fee'
import { type Goods, markCard, ownedBy, type Shelf } from '../prices/goods'
import { handIn, type Review } from '../reviews'

declare module '../engine/world' {
  interface World {
    /** What listeners have handed in about their own packages, oldest first: the edit history of each. */
    designs: Design[]
  }
}

export interface Design {
  id: number
  /** The package, in the price list from the beginning; nobody sees it before its first design is accepted. */
  goods_id: number
  uid: number
  /** Seconds since 1970. */
  created_at: number
  /** 0 waits, 1 accepted, 2 refused. */
  status: 0 | 1 | 2
  /** Of a refusal. */
  reason: string
  material: Material
}

export interface Material {
  logo: string
  title: string
  info: string
  /** Minutes in one unit. */
  time: number
  /** The fewest units. */
  num: number
  /** Yuan for one unit, without the fee. */
  price: number
  /** 0 where there is no category. */
  sort_id: number
  /** 4 voice, 10 video. */
  type: 4 | 10
}

const KIND = 'package'
const FIRST_ID = 7_000_001

/** Hands in a new package, or changes to an own one. Gives the reason when the service does not take it. */
export function submitDesign(
  world: World,
  me: Person,
  goods: Goods | undefined,
  sent: Record<string, unknown>,
): string {
  const typed = readMaterial(sent)
  const fault = faultOf(typed)
  if (fault) return fault
  const { logo, title, info } = typed
  const material = { ...typed, logo: keepText(logo), title: keepText(title), info: keepText(info) }
  const { id } = goods ?? addPackage(world, me, material)
  const waiting = world.designs.find(({ goods_id, status }) => goods_id === id && !status)
  if (waiting) Object.assign(waiting, { material, created_at: nowInSeconds() })
  else {
    addDesign(world, { goods_id: id, uid: me.id, material, status: 0 })
    handIn(world, KIND, me.id)
  }
  return ''
}

export function addDesign({ designs }: World, design: Omit<Design, 'id' | 'created_at' | 'reason'> & Partial<Design>) {
  designs.push({ id: (designs.at(-1)?.id ?? 0) + 1, created_at: nowInSeconds(), reason: '', ...design })
}

function addPackage(world: World, me: Person, material: Material): Goods {
  const id = nextId(Object.keys(world.goods), FIRST_ID)
  const goods: Goods = { id, uid: me.id, days: 90, shelf: 'theme', isClosed: true, ...termsOf(material) }
  world.goods[id] = goods
  return goods
}

const termsOf = ({ title, info, logo, price, time, num, sort_id, type }: Material) => ({
  ...{ name: title, info, logo, sort_id, own: price, price: withFee(price), minutes: time, least: num },
  way: type === 10 ? ('video' as const) : ('voice' as const),
})

function readMaterial(sent: Record<string, unknown>): Material {
  const text = (name: string) => String(sent[name] ?? '').trim()
  const { time, num, price, sort_id, type } = sent
  return {
    ...{ logo: text('logo'), title: text('title'), info: text('info') },
    ...{ time: Number(time), num: Number(num), price: Number(price), sort_id: Number(sort_id) || 0 },
    type: Number(type) === 10 ? 10 : 4,
  }
}

/** The same rules that the editor tells. */
function faultOf({ title, info, time, num, price }: Material): string {
  if (!title || title.length > 18) return '请输入套餐的名称，不要超过18个字'
  if (!info || info.length > 200) return '请输入套餐简介，不要超过200个字'
  if (!(Number.isInteger(time) && time >= 60 && time <= 3360)) return '服务时长必须在60到3360之间的整数！'
  if (!(Number.isInteger(num) && num >= 1 && num <= 5)) return '起购次数必须在1到5之间的整数！'
  if (!(price >= time)) return '套餐价格设定不能低于1元/分钟！'
  return price > 100_000 ? '套餐价格设定不能高于10万元' : ''
}

/** The one that a listener reads: what they have handed in last. */
export const latestOf = ({ designs }: World, { id }: Goods): Design | undefined =>
  designs.findLast(({ goods_id }) => goods_id === id)

/** The listener's own packages, also those that wait for their first review. */
export const designedBy = (world: World, me: Person, shelf: Shelf = 'theme'): Goods[] =>
  ownedBy(world, me).filter((one) => one.shelf === shelf && !one.isDeleted)

/** Whoever has bought it keeps it. */
export function deletePackage(world: World, goods: Goods) {
  Object.assign(goods, { isClosed: true, isDeleted: true })
  markCard(world, world.people[goods.uid])
}

/** The one that has waited longest. */
export function decideDesign(reach: Reach, { id, result, msg }: Review) {
  const { world } = reach
  const design = world.designs.find(({ uid, status }) => uid === Number(id) && !status)
  if (!design || !result) return
  Object.assign(design, { status: result, reason: msg })
  const goods = world.goods[design.goods_id]
  if (result === 1 && !goods.isDeleted) {
    Object.assign(goods, termsOf(design.material), { isClosed: false })
    markCard(world, world.people[design.uid])
  }
  const name = `“${design.material.title}”`
  const text = result === 1 ? `${name}已经通过审核，可以上架了。` : `${name}未通过审核：${msg}`
  notify(reach, design.uid, { kind: 'system', title: '成长套餐服务审核通知', text })
}
