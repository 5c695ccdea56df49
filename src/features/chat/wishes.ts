import type { ChatCoupon, ChatMessage } from './message'

/** What people want of the page when they tap a message or what stands on it. */
export interface Wishes {
  openPartner: []
  pay: [message: ChatMessage]
  takeCoupon: [id: number]
  applyCoupon: [coupon: ChatCoupon]
  openCoupons: []
  inviteFriend: []
  remindWhenOnline: []
  remindWhenFree: []
}
