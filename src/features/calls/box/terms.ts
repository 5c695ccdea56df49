import { readAs, type Shaped, shape } from '@/common/api/shape'
import type { Room } from '@/features/chat/room'

/** What has been paid for in a conversation and can be used in a call. */
export const PaidCall = shape({
  call_status: 'flag',
  call_package_status: 'flag',
  is_first_order_call: 'flag',
  order_id: 'text?',
  /** What is left of it, such as "30分", and until when it can be used. */
  rtime: 'text?',
  ftime: 'text?',
})

/** What a minute costs otherwise. */
export const MinutePrice = shape({
  is_minute: 'flag',
  price: 'value',
  is_order_frist: 'flag',
  first_order_minute: 'count',
  services_id: 'value',
})

/** A conversation from which one can call. */
export interface CallableRoom extends Room {
  to_userinfo: Room['to_userinfo'] & { note?: { title?: string } }
  /** Both are unknown before the service has answered. */
  userCall?: Shaped<typeof PaidCall>
  callInfo?: Shaped<typeof MinutePrice>
  isVideoOrder: boolean
  videoMinutes: number
}

export const isCallPaid = ({ userCall }: CallableRoom) =>
  Boolean(userCall?.call_status || userCall?.call_package_status)

/** Yuan for the next minute, unless it is paid already. */
export const nextMinutePrice = ({ callInfo }: CallableRoom) => (callInfo?.is_order_frist ? 0 : callInfo?.price)

/** Whether it is certain what a call costs. Only listeners have a price. */
export const hasTerms = (room: CallableRoom) =>
  room.userCall !== undefined &&
  (isCallPaid(room) || readAs('number', nextMinutePrice(room)) !== undefined || !room.to_userinfo.identity_id)
