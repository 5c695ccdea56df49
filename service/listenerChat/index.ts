/*
 * Answers what the app asks about a chat with a listener besides reading its messages: the state
 * of both sides, which controls to show, and a few actions. Most paths run through inChat, which
 * supplies the conversation and the partner; taking a coupon starts from the coupon and has to
 * find its conversation first. Actions that change what the two see call tellChanged after the
 * change, so that the news does not go out ahead of it.
 */
import { addMessage, type ChatCall, inChat, partnerOf, tellChanged } from '../chat/conversation'
import { kinds } from '../chat/message'
import { write } from '../chat/write'
import { takeCoupon } from '../coupons'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import { hoursOf } from '../levels/points'
import { isResting } from '../listeners/rest'
import { textOrder } from '../orders/order'
import { sellsMinutes } from '../prices'
import { offer } from '../recharges'
import { awaits, follows, hasBlocked, isCustomer, noteOn } from '../relations'
import { replyForListener } from '../resting/replies'
import { guidePhrases } from './phrases'

/** What a chat with a listener has beyond its messages. */
export const listenerChat: Subject = {
  paths: {
    'im/Mark/getMarkData': inChat((call) => {
      // Relations are read from the asking person towards the partner, so the two sides of one
      // chat can get different answers. A resting partner shows 0 whatever status they have set,
      // and a partner who is no listener an empty text.
      const { chat, me, partner } = call
      return done({
        online_status: partner.online_state,
        sock_online: partner.online_state,
        recharge_tip: offer,
        mark_count: chat.gift_count ?? 0,
        mark_count_tip: me.identity_id ? '' : '想到哪里就说到哪里，我在听',
        black_status: hasBlocked(me, partner) ? 1 : 0,
        note: noteOn(me, partner),
        status_v2: isResting(partner) ? 0 : (partner.listener?.status ?? ''),
        is_follow: follows(me, partner) ? 1 : 0,
        customers_status: isCustomer(me, partner) ? 1 : 0,
        receive_state: awaits(me, partner) ? 1 : 0,
        button: buttons(call),
      })
    }),
    'im/Chat/create': inChat((call) => {
      const reply = write(call)
      // Waits for a message that was accepted; a refused one must not bring an answer from the
      // listener.
      if (reply.code === 1) replyForListener(call)
      return reply
    }),
    'im/Mark/giveChatNumber': inChat(({ chat }) => {
      // The count is missing until the first gift, so it starts from 0 and stands at 6 after it.
      chat.gift_count = (chat.gift_count ?? 0) + 6
      return done({}, '赠送成功')
    }),
    'im/Chat/remindNewUser': inChat((call) => {
      if (!call.me.identity_id) return refuse('只有倾听师可以提醒拉新')
      addMessage(call, kinds.invitation, '邀请一位朋友来Velqa，你和朋友都能得到一张优惠券')
      tellChanged(call)
      return done()
    }),
    'im/Chat/getOrderInfo': signedIn(({ fields, world }) => {
      // An unknown fid is not refused: it gets 0小时, no one helped and a rate of 100%.
      const person = world.people[Number(fields.fid)]
      const listener = person?.listener
      return done({
        new_time: `${person ? hoursOf(world, person) : 0}小时`,
        help: listener?.helped ?? 0,
        rate: `${listener?.rate ?? 100}%`,
        order_tip: '老师接单后24小时内服务，未服务自动退款',
        evaluate_tip: '',
      })
    }),
    'im/Notice/freeReminder': inChat(() => done()),
    'im/Notice/reminderOnline': inChat(() => done()),
    ...guidePhrases,
    'coupon/CouponGive/receive': signedIn((call) => {
      const { fields, me, world } = call
      const id = Number(fields.id)
      // Gives the reason for a refusal, or nothing once the coupon is taken.
      const fault = takeCoupon(world, me, id)
      if (fault) return refuse(fault)
      // Finds the chat by the coupon's card among its messages. A coupon without a card is still
      // taken, just with nobody told.
      const chat = Object.values(world.conversations).find(({ messages }) =>
        messages.some(({ type, related_id }) => type === kinds.coupon && related_id === id),
      )
      // This path has no chat of its own, so the conversation and partner that tellChanged needs
      // are added to the call here.
      if (chat) tellChanged({ ...call, chat, partner: partnerOf(world, chat, me) })
      return done({}, '领取成功')
    }),
    'user/User/getSubscribe': signedIn(({ me }) =>
      done({ subscribe: me.followsAccount || nowInSeconds() - me.reg_time > 7 * DAY_S ? 1 : 0 }),
    ),
  },
}

/** Which controls the chat shows, by who talks with whom. */
function buttons({ me, partner, chat, world }: ChatCall) {
  // A listener is told by identity_id. Between a user and a listener one of the next two is 1,
  // depending on who asks. Between two listeners toListener alone is 1, and between two users all
  // three are 0.
  const toListener = partner.identity_id ? 1 : 0
  const asListener = me.identity_id && !toListener ? 1 : 0
  const asUser = !me.identity_id && toListener ? 1 : 0
  // Ordering needs a listener who is not on leave. Pausing also needs a text order between the two
  // members, so it can come and go while the chat stays the same.
  return {
    is_orders: toListener && !partner.listener?.isOnLeave ? 1 : 0,
    more_button: 1,
    follow_button: toListener,
    report_button: 1,
    customer_button: asUser,
    guide_button: asUser,
    words_button: 1,
    reward_button: asUser,
    picture_button: 1,
    push_order_button: asListener,
    pause_button: asUser && textOrder(world, chat.members) ? 1 : 0,
    video_button: asUser,
    coupon_button: asListener,
    new_button: asListener,
    gift_count_button: asListener,
    is_support_video: partner.listener?.ways.includes('video') ? 1 : 0,
    beep_button: 0,
    call_button: sellsMinutes(partner) ? 1 : 0,
    home_button: 1,
  }
}
