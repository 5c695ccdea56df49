import type { Subject } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    coupons: Record<number, Coupon>
  }
}

interface Coupon {
  id: number
  owner: number
  /** A gift has to be taken before it can be used. */
  isTaken: boolean
  /** Seconds since 1970. */
  ends_at: number
  price: number
  min_price: number
  description: string
  limit_use_text: string
  tip: string
  services_type: number[]
}

/** What people need not pay. */
export const coupons: Subject = {
  tables: () => ({ coupons: {} }),
  cast({ coupons }) {
    coupons[5001] = {
      id: 5001,
      owner: 15,
      isTaken: false,
      ends_at: nowInSeconds() + 7 * DAY_S,
      price: 20,
      min_price: 60,
      description: '林知夏老师赠送',
      limit_use_text: '限语音通话使用',
      tip: '领取后7天内有效',
      services_type: [2],
    }
  },
}

const hasEnded = ({ ends_at }: Coupon) => ends_at < nowInSeconds()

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
  const { owner, isTaken, ends_at, ...shown } = coupon
  // 1 can be received, 2 can be used, 3 expired
  const button = hasEnded(coupon) ? 3 : isTaken ? 2 : 1
  return { ...shown, coupon_user_id: isTaken ? id : 0, button }
}
