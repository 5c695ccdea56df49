import type { Person, World } from '../engine/world'
import { withFee, withoutFee } from './fee'

declare module '../engine/world' {
  interface World {
    /** The price list: everything that listeners sell. */
    goods: Record<number, Goods>
  }
  interface Person {
    /** The kinds of packages that a listener has opened, and whether they are on sale. */
    shelves?: Partial<Record<Shelf, boolean>>
  }
}

/** `theme` holds the packages that a listener has designed, the others those of the service. */
export type Shelf = 'voice' | 'text' | 'video' | 'theme' | 'numerology'

export interface Goods {
  id: number
  /** The listener. */
  uid: number
  way: 'text' | 'voice' | 'video'
  name: string
  /** Yuan that a visitor pays for one unit. */
  price: number
  /** What the listener asks for it, and a new price that waits for its review. */
  own: number
  asked?: number
  /** Contained in one unit; 0 where the days count. */
  minutes: number
  days: number
  /** The fewest units of a package that can be bought; 0 for a single service. */
  least: number
  /** One minute of a call, paid as it begins. It is ordered by calling, not chosen from a list. */
  isMinute?: true
  isClosed?: boolean
  /** Its listener has taken it away; it stays for those who have bought it. */
  isDeleted?: boolean
  /** Where a package stands. */
  shelf?: Shelf
  /** What its listener says of a package. */
  info?: string
  logo?: string
  sort_id?: number
}

/** Where everybody's goods stand: the last two digits of an id, after the listener's. */
const MINUTE = 0
const FREE = 4
const PACKAGE = 5
const WAYS = ['text', 'voice', 'video'] as const
export const LENGTHS = [15, 30, 60] as const
const sessionPlaces = { text: [1, 6, 7], voice: [8, 2, 9], video: [10, 3, 11] }
const FIRST_FIXED = 20
const names = { text: '文字倾诉', voice: '语音通话', video: '视频通话' }

/** The service's own packages: how many minutes' price each one costs, and the least that may be asked. */
const fixed: (Pick<Goods, 'name' | 'minutes' | 'days'> & { way: Goods['way']; worth: number; floor?: number })[] = [
  { way: 'text', name: '一周文字套餐', minutes: 0, days: 7, worth: 40, floor: 50 },
  { way: 'text', name: '两周文字套餐', minutes: 0, days: 14, worth: 70, floor: 60 },
  { way: 'text', name: '一月文字套餐', minutes: 0, days: 30, worth: 130, floor: 100 },
  { way: 'voice', name: '220分钟语音套餐', minutes: 220, days: 90, worth: 200 },
  { way: 'voice', name: '380分钟语音套餐', minutes: 380, days: 90, worth: 330 },
  { way: 'voice', name: '760分钟语音套餐', minutes: 760, days: 180, worth: 620 },
  { way: 'video', name: '120分钟视频套餐', minutes: 120, days: 90, worth: 170 },
  { way: 'video', name: '240分钟视频套餐', minutes: 240, days: 90, worth: 320 },
  { way: 'video', name: '480分钟视频套餐', minutes: 480, days: 180, worth: 600 },
]

/** Everybody who listens has a price for all that can be sold; 27 has something free besides. */
export function stock(world: World) {
  for (const person of Object.values(world.people)) stockFor(world, person)
}

export function stockFor(world: World, person: Person) {
  const { id, listener } = person
  if (!listener) return
  const added: Goods[] = []
  const add = (place: number, goods: Omit<Goods, 'id' | 'uid' | 'price'>) => {
    const all = { ...goods, id: id * 100 + place, uid: id, price: priceFor(goods) }
    world.goods[all.id] = all
    added.push(all)
  }
  // Who sells no minutes names the price of the smallest service.
  const minute = listener.isMinuteCall ? listener.price : listener.price / LENGTHS[0]
  const isClosed = !listener.isMinuteCall
  const own = Math.max(1, Math.round(minute * 10) / 10)
  add(MINUTE, { way: 'voice', name: names.voice, own, minutes: 1, days: 0, least: 0, isMinute: true, isClosed })
  for (const way of WAYS) {
    for (const [at, minutes] of LENGTHS.entries()) {
      const price = minute * minutes * (way === 'video' ? 1.5 : 1)
      const session = { way, name: `${names[way]} ${minutes}分钟`, own: withoutFee(price), minutes, days: 0, least: 0 }
      add(sessionPlaces[way][at], { ...session, isClosed: !listener.ways.includes(way) })
    }
  }
  if (id === 27) add(FREE, { way: 'text', name: '新人文字体验', own: 0, minutes: 10, days: 0, least: 0 })

  if (listener.hasPackages) openShelves(person)
  for (const [at, { worth, floor = 0, ...goods }] of fixed.entries())
    add(FIRST_FIXED + at, { ...goods, own: Math.max(floor, Math.round(worth * minute)), least: 1, shelf: goods.way })
  if (listener.hasPackages) {
    const terms = { own: withoutFee(19.9), minutes: 30, days: 30, least: 3 }
    add(PACKAGE, { way: 'voice', name: '通话成长套餐', ...terms, shelf: 'theme' })
  }
  markCard(world, person, added)
}

/** What lists are sorted and filtered by stands with the listener, too: call it after every change. */
export function markCard(world: World, person: Person, own = ownedBy(world, person)) {
  const { listener } = person
  if (!listener) return
  const minute = minuteOf(world, person)
  const sold = own.filter((goods) => goods.own && !goods.isMinute && isForSale(world, goods))
  const sessions = sold.filter(({ least }) => !least)
  listener.isMinuteCall = !minute.isClosed
  listener.price = minute.isClosed
    ? Math.min(...(sessions.length ? sessions : [minute]).map(({ price }) => price))
    : minute.price
  listener.ways = WAYS.filter((way) => sessions.some((one) => one.way === way))
  listener.hasPackages = sold.some(({ least }) => least)
}

export function openShelves(person: Person) {
  person.shelves = { voice: true, text: true, theme: true, ...person.shelves }
}

/** Minutes cost what their listener asks; the service adds its fee to all else. */
export const priceFor = ({ own, isMinute }: Pick<Goods, 'own' | 'isMinute'>) => (isMinute ? own : withFee(own))

export const isForSale = ({ people }: World, { uid, isClosed, shelf }: Goods): boolean =>
  !isClosed && (!shelf || isOnSale(people[uid], shelf))

/** Packages of one's own are sold along with those for calls. */
export const isOnSale = ({ shelves = {} }: Person, shelf: Shelf): boolean =>
  Boolean(shelves[shelf] && (shelf !== 'theme' || shelves.voice))

/** What can be bought under this number now. */
export function findGoods(world: World, id: unknown): Goods | undefined {
  const goods = world.goods[Number(id)]
  return goods && isForSale(world, goods) ? goods : undefined
}

/** What somebody sells, but for minutes: first what is bought once, then their own packages. */
export const goodsOf = (world: World, person: Person) =>
  ownedBy(world, person)
    .filter((goods) => !goods.isMinute && isForSale(world, goods))
    .sort(byKind)

export const ownedBy = ({ goods }: World, { id }: Pick<Person, 'id'>) =>
  Object.values(goods).filter(({ uid }) => uid === id)

export const byKind = (a: Goods, b: Goods) => rankOf(a) - rankOf(b) || (a.least ? 0 : a.minutes - b.minutes)
const rankOf = ({ least, shelf, own }: Goods) => (least ? (shelf === 'theme' ? 2 : 3) : own ? 0 : 1)

export const minuteOf = ({ goods }: World, { id }: Person): Goods => goods[id * 100 + MINUTE]

/** For 15, 30 and 60 minutes. */
export const sessionsOf = ({ goods }: World, { id }: Person, way: Goods['way']): Goods[] =>
  sessionPlaces[way].map((place) => goods[id * 100 + place])

/** The service's own packages of one kind, on sale or not. */
export const fixedOf = ({ goods }: World, { id }: Person, way: Goods['way']): Goods[] =>
  fixed.flatMap((one, at) => (one.way === way ? [goods[id * 100 + FIRST_FIXED + at]] : []))

/** The least that a listener may ask for one of these. */
export const floorOf = ({ id, uid }: Goods): number => fixed[id - uid * 100 - FIRST_FIXED]?.floor ?? 0

/** Text services are used in the conversation, the others in a call. */
export const isCall = ({ way }: Pick<Goods, 'way'>) => way !== 'text'

/** What the app calls the kind of an order: odd for text, even for calls; packages have numbers of their own. */
export function orderType({ way, least }: Goods) {
  if (way === 'video') return 10
  if (way === 'voice') return least ? 4 : 2
  return least ? 3 : 1
}
