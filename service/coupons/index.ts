import { nextId, pageOf } from '../engine/lists'
import { done, type Subject, signedIn } from '../engine/subject'
import { DAY_S, HOUR_S, nowInSeconds, writeDay, writeRest } from '../engine/time'
import type { Person, World } from '../engine/world'
import { type Goods, isCall } from '../prices/goods'

declare module '../engine/world' {
  interface World {
    coupons: Record<number, Coupon>
  }
}

export interface Coupon {
  id: number
  owner: number
  /** A gift has to be taken before it can be used. */
  isTaken: boolean
  isUsed?: boolean
  /** Seconds since 1970. */
  ends_at: number
  price: number
  min_price: number
  description: string
  limit_use_text: string
  tip: string
  /** 0 everything, 1 packages, 2 calls, 3 text. */
  services_type: number[]
  /** Counts with this listener alone. */
  listener?: number
  /** A free talk of so many minutes with whoever answers a request: it pays for nothing else. */
  free_minutes?: number
}

const FIRST_ID = 5001
export const FREE_MINUTES = 15

/** What people need not pay. */
export const coupons: Subject = {
  paths: {
    // None of these coupons counts for what has a code.
    'coupon/CouponUser/getPageListUse': signedIn(() => done({ list: [] })),
    'coupon/CouponUser/getPageListUseV2': signedIn(({ fields, me, world }) => {
      const goods = world.goods[Number(fields.services_id)]
      if (!goods) return done({ list: [], be_used: 0 })
      const price = goods.price * countOf(fields, goods)
      const own = discountsOf(world, me)
      const usable = own.filter((one) => !whyNot(one, goods, price)).sort((a, b) => b.price - a.price)
      const list = Number(fields.tab) === 2 ? own.filter((one) => !usable.includes(one)) : usable
      return done({
        list: list.map((one) => ({ ...asChoice(one), is_select: one === usable[0] ? 1 : 0 })),
        be_used: usable.length,
      })
    }),
    'coupon/CouponUser/getPageListV2': signedIn(({ fields, me, world }) => {
      const found = couponsOf(world, me)
        .filter((one) => one.isTaken && tabOf(one) === (Number(fields.tab) || 1))
        .sort((a, b) => a.ends_at - b.ends_at)
      return done(pageOf(found, fields, (one) => asOwn(world, one)))
    }),
    'coupon/CouponUser/getExperienceList': signedIn(({ fields, me, world }) => {
      const own = couponsOf(world, me).filter(({ free_minutes }) => free_minutes)
      const usable = own.filter(({ id }) => isFreeTalk(world, me, id))
      const list = Number(fields.tab) === 2 ? own.filter((one) => !usable.includes(one)) : usable
      return done({
        list: list.map((one) => ({ ...asFreeTalk(one), is_select: one === usable[0] ? 1 : 0 })),
        count: list.length,
      })
    }),
  },
  tables: () => ({ coupons: {} }),
  cast(world) {
    const { coupons } = world
    const mine = { owner: 15, ends_at: nowInSeconds() + 7 * DAY_S }
    coupons[5001] = {
      ...mine,
      id: 5001,
      isTaken: false,
      price: 20,
      min_price: 50,
      description: '林知夏老师赠送',
      limit_use_text: '限语音通话使用',
      tip: '领取后7天内有效',
      services_type: [2],
      listener: 27,
    }
    const taken = { ...mine, ...forAll }
    coupons[5002] = {
      ...{ ...taken, id: 5002, price: 5, min_price: 15, description: '老朋友优惠券' },
      // Their own tab reminds them of it.
      ends_at: nowInSeconds() + 5 * HOUR_S,
    }
    coupons[5003] = { ...taken, id: 5003, price: 20, min_price: 50, description: '深夜陪伴优惠券' }
    coupons[5004] = { ...freeTalk, id: 5004, owner: 15, ends_at: nowInSeconds() - 30 * DAY_S }
    addCollection(world, 1002)
  },
}

const forAll = { isTaken: true, limit_use_text: '全部服务可用', tip: '', services_type: [0] }

/** One for every road that a coupon can lead to, used and expired ones too. */
function addCollection({ coupons }: World, owner: number) {
  const calls = { ...forAll, services_type: [2], limit_use_text: '限语音通话使用' }
  const collection: (Partial<Coupon> & { days: number })[] = [
    { ...freeTalk, days: 2 },
    { ...forAll, days: 7, price: 10, min_price: 30, description: '新年陪伴优惠券' },
    { ...calls, days: 12, price: 15, min_price: 40, description: '沈静老师赠送', listener: 2001 },
    { ...calls, days: 1, price: 8, min_price: 20, description: '周末通话优惠券', isUsed: true },
    { ...freeTalk, days: -3, isUsed: true },
    { ...forAll, days: -9, price: 5, min_price: 15, description: '老朋友优惠券' },
    { ...freeTalk, days: -20 },
  ]
  for (const { days, ...coupon } of collection) {
    const id = nextId(Object.keys(coupons), FIRST_ID)
    coupons[id] = { ...coupon, id, owner, ends_at: nowInSeconds() + days * DAY_S } as Coupon
  }
}

const freeTalk = {
  isTaken: true,
  price: 0,
  min_price: 0,
  description: '发单匹配到的倾听师都可以用',
  limit_use_text: '限快速匹配使用',
  tip: '',
  services_type: [],
  free_minutes: FREE_MINUTES,
} satisfies Partial<Coupon>

const couponsOf = ({ coupons }: World, { id }: Person) => Object.values(coupons).filter(({ owner }) => owner === id)

/** What has been taken and not used yet. */
export const discountsOf = (world: World, me: Person) =>
  couponsOf(world, me).filter(({ isTaken, isUsed, free_minutes }) => isTaken && !isUsed && !free_minutes)

const hasEnded = ({ ends_at }: Coupon) => ends_at < nowInSeconds()

/** Among a person's own: 1 usable, 2 used, 3 expired. */
const tabOf = (coupon: Coupon) => (coupon.isUsed ? 2 : hasEnded(coupon) ? 3 : 1)

/** How many units are asked for; a package has a least number of them. */
export const countOf = (fields: Record<string, unknown>, { least }: Goods) =>
  least ? Math.max(least, Math.floor(Number(fields.purchase_num ?? fields.pc_num) || 0)) : 1

/** Why a coupon cannot be used for what costs so much; empty when it can. */
export function whyNot(coupon: Coupon, goods: Goods, price: number): string {
  const kind = goods.least ? 1 : isCall(goods) ? 2 : 3
  if (!coupon.isTaken || coupon.isUsed) return '优惠券已使用'
  if (hasEnded(coupon)) return '优惠券已过期'
  if (coupon.free_minutes) return coupon.limit_use_text
  if (coupon.listener && coupon.listener !== goods.uid) return '限赠送的倾听师使用'
  if (price < coupon.min_price) return `满${coupon.min_price}元可用`
  if (!coupon.services_type.includes(0) && !coupon.services_type.includes(kind)) return coupon.limit_use_text
  return ''
}

/** A coupon as its owner finds it, with the place where it counts. */
function asOwn({ people }: World, coupon: Coupon) {
  const { description, min_price, limit_use_text, listener, services_type, price, ends_at } = coupon
  if (coupon.free_minutes) return { ...asFreeTalk(coupon), cate: 1 }
  const left = ends_at - nowInSeconds()
  const isEnding = !coupon.isUsed && left > 0 && left < 3 * DAY_S
  const limits = [`满${min_price}元可用`, limit_use_text, ...(listener ? [`仅限${people[listener].nickname}老师`] : [])]
  return {
    id: coupon.id,
    cate: 2,
    type: 1,
    description,
    expir_reminder_text: isEnding ? `${writeRest(left)}后过期` : `有效期至${writeEnd(ends_at)}`,
    limit_use_text: limits.join('，'),
    limit: listener ? 1 : 0,
    listener_uid: listener ?? 0,
    services_type_row: services_type[0],
    price_text_format: { price: String(price), unit: '元' },
  }
}

const writeEnd = (seconds: number) => writeDay(seconds).replaceAll('-', '.')

/** A coupon as payment sheets offer it. */
function asChoice({ id, price, min_price, description, limit_use_text, ends_at }: Coupon) {
  return {
    id,
    price,
    price_text: `￥${price}`,
    price_text_cn: `${price}元`,
    min_price_text: `满${min_price}元可用`,
    description,
    expir_reminder_text: ends_at - nowInSeconds() < 3 * DAY_S ? '即将过期' : '',
    use_expire_time_text: `${writeEnd(ends_at)}前有效`,
    limit_use_text,
    type: 1,
    countdown: Math.max(0, ends_at - nowInSeconds()) * 1000,
  }
}

/** A coupon as the form of a request offers it. */
function asFreeTalk({ id, description, ends_at, free_minutes }: Coupon) {
  return {
    id,
    type_text: '免费倾诉咨询券',
    description,
    validity_period_text: `有效期至${writeEnd(ends_at)}`,
    price_text_format: { price: String(free_minutes), unit: '分钟' },
  }
}

export function isFreeTalk(world: World, me: Person, id: number): boolean {
  const coupon = world.coupons[id]
  return Boolean(coupon?.free_minutes) && coupon.owner === me.id && !coupon.isUsed && !hasEnded(coupon)
}

export function giveFreeTalk({ coupons }: World, owner: Person) {
  const id = nextId(Object.keys(coupons), FIRST_ID)
  coupons[id] = { ...freeTalk, id, owner: owner.id, ends_at: nowInSeconds() + 7 * DAY_S }
}

/** A coupon of the service's own, ready to be used. */
export function giveDiscount({ coupons }: World, owner: Person, { price, min_price, description }: Discount) {
  const id = nextId(Object.keys(coupons), FIRST_ID)
  const ends_at = nowInSeconds() + 7 * DAY_S
  coupons[id] = { ...forAll, id, owner: owner.id, ends_at, price, min_price, description }
}
export type Discount = Pick<Coupon, 'price' | 'min_price' | 'description'>

const KINDS = ['', '套餐', '通话', '文字']

/** A listener's own coupon for somebody, who has yet to take it. */
export function giveCoupon(
  { coupons }: World,
  giver: Person,
  owner: Person,
  { price, min_price, hours, services }: { price: number; min_price: number; hours: number; services: number[] },
) {
  const id = nextId(Object.keys(coupons), FIRST_ID)
  coupons[id] = {
    id,
    owner: owner.id,
    isTaken: false,
    ends_at: nowInSeconds() + hours * HOUR_S,
    price,
    min_price,
    description: `${giver.nickname}老师赠送`,
    limit_use_text: services.includes(0) ? '全部服务可用' : `限${services.map((kind) => KINDS[kind]).join('、')}使用`,
    tip: `${hours}小时内有效`,
    services_type: services,
    listener: giver.id,
  }
  return coupons[id]
}

/** Gives the reason when the person cannot have it. */
export function takeCoupon(world: World, me: Person, id: number): string {
  const coupon = world.coupons[id]
  if (coupon?.owner !== me.id) return '优惠券不存在'
  if (hasEnded(coupon)) return '优惠券已过期'
  coupon.isTaken = true
  return ''
}

/** A coupon as it stands in a chat. */
export function couponCard(world: World, id = 0) {
  const coupon = world.coupons[id]
  if (!coupon) return
  const { owner, isTaken, isUsed, ends_at, ...shown } = coupon
  // 1 can be received, 2 can be used, 3 expired
  const button = hasEnded(coupon) || isUsed ? 3 : isTaken ? 2 : 1
  return { ...shown, coupon_user_id: isTaken ? id : 0, button }
}
