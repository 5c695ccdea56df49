import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    /** The price list: everything that listeners sell by the piece. */
    goods: Record<number, Goods>
  }
}

export interface Goods {
  id: number
  /** The listener. */
  uid: number
  way: 'text' | 'voice' | 'video'
  name: string
  /** Yuan for one unit. */
  price: number
  /** Contained in one unit; 0 where the days count. */
  minutes: number
  days: number
  /** The fewest units of a package that can be bought; 0 for a single service. */
  least: number
  /** One minute of a call, paid as it begins. It is ordered by calling, not chosen from a list. */
  isMinute?: true
}

interface Shape {
  way: Goods['way']
  name: string
  minutes: number
  days: number
  /** How many minutes' price it costs. */
  worth: number
  least?: number
  isMinute?: true
}

/** By the last two digits of the id; the first ones are the listener's. */
const shapes: Record<number, Shape> = {
  1: { way: 'text', name: '文字倾诉', minutes: 0, days: 1, worth: 15 },
  2: { way: 'voice', name: '语音通话 30分钟', minutes: 30, days: 0, worth: 30 },
  3: { way: 'video', name: '视频通话 30分钟', minutes: 30, days: 0, worth: 45 },
}
const free: Shape = { way: 'text', name: '新人文字体验', minutes: 10, days: 0, worth: 0 }
const minuteOfCall: Shape = { way: 'voice', name: '语音通话', minutes: 1, days: 0, worth: 1, isMinute: true }
const callPackage: Shape = { way: 'voice', name: '通话成长套餐', minutes: 30, days: 30, worth: 0, least: 3 }

const MINUTE = 0
const FREE = 4
const PACKAGE = 5
const PACKAGE_PRICE = 19.9

/** Everybody who listens sells what they offer; 27 has something free besides. */
export function stock(world: World) {
  for (const person of Object.values(world.people)) stockFor(world, person)
}

export function stockFor(world: World, { id, listener }: Person) {
  if (!listener) return
  // Who sells no minutes names the price of the smallest service.
  const minute = listener.isMinuteCall ? listener.price : listener.price / 15
  for (const [place, shape] of Object.entries(shapes)) {
    if (listener.ways.includes(shape.way)) put(world, id, Number(place), shape, shape.worth * minute)
  }
  if (listener.isMinuteCall) put(world, id, MINUTE, minuteOfCall, minute)
  if (id === 27) put(world, id, FREE, free, 0)
  if (listener.hasPackages) put(world, id, PACKAGE, callPackage, PACKAGE_PRICE)
}

function put(world: World, uid: number, place: number, shape: Shape, price: number) {
  const { worth, least = 0, ...shown } = shape
  const id = uid * 100 + place
  world.goods[id] = { id, uid, ...shown, least, price: Math.round(price * 100) / 100 }
}

export const goodsOf = (world: World, { id }: Person) =>
  Object.values(world.goods).filter(({ uid, isMinute }) => uid === id && !isMinute)

export const minuteOf = ({ goods }: World, { id }: Person): Goods => goods[id * 100 + MINUTE]

/** Text services are used in the conversation, the others in a call. */
export const isCall = ({ way }: Goods) => way !== 'text'

/** What the app calls the kind of an order: odd for text, even for calls; packages have numbers of their own. */
export function orderType({ way, least }: Goods) {
  if (way === 'video') return 10
  if (way === 'voice') return least ? 4 : 2
  return least ? 3 : 1
}
