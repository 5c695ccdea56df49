/*
 * Runs a user's request for a talk, from its release to the choice of a listener. At most one
 * request per user runs at a time; listeners sign up through the hall paths, and confirm picks one
 * of them. Only then is a coupon spent, so a request that is cancelled or runs out costs nothing.
 * The state is on the match itself: signed, chosen, cancelled_at and ends_at decide together what
 * each call may still do.
 */
import { openChat } from '../chat/conversation'
import { isFreeTalk } from '../coupons'
import { toCard } from '../directory/card'
import { type Call, concerning, done, refuse, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import type { Provider } from '../listeners/listener'
import { startFreeCall } from '../orders/minutes'
import { choices } from './choices'
import { addDispatches, hallPaths } from './hall'
import { hasToPause, isRunning, isWarned, type Match, pushAnew, release, runningMatch, tellListeners } from './request'

/**
 * Five minutes. Handlers do not read it here: it goes into the world as match_ms.
 */
const MATCH_MS = 300_000

/** For a request of one's own, whatever has become of it. */
const own = concerning(({ fields, me, world }) => {
  const match = world.matches[Number(fields.order_id)]
  // Somebody else's request gives undefined, just like one that does not exist.
  return match?.by === me.id ? match : undefined
}, '没有正在进行的倾诉单')

/** A user asks once, listeners sign up, and the user chooses one of them. */
export const matching: Subject = {
  paths: {
    'match/MatchOrder/getConfigV2': signedIn(() => done(choices)),
    'match/MatchOrder/getOrderIngV3': signedIn(({ me, world }) => {
      const match = runningMatch(world, me)
      const init = { cancel_tip: isWarned(world, me) }
      return done(match ? { init, ...tell(world, match) } : { init })
    }),
    'match/MatchOrder/createV2': signedIn((call) => {
      const { fields, me, world } = call
      if (me.identity_id) return refuse('倾听师不能发单')
      if (runningMatch(world, me)) return refuse('您已有正在进行的倾诉单')
      if (hasToPause(world, me)) return refuse('您多次取消了有老师报名的倾诉单，请两小时后再试')
      const coupon_id = Number(fields.coupon_id) || 0
      // The coupon is only checked here. It stays unspent until a listener is chosen.
      if (coupon_id && !isFreeTalk(world, me, coupon_id)) return refuse('咨询券不可用，请重新选择')
      // A missing or unreadable number becomes 0, no wish. "101,,103" becomes [101, 103]: empty
      // pieces are dropped, since Number would turn them into 0.
      release(call, me, {
        coupon_id,
        sex_id: Number(fields.sex_id) || 0,
        price_minute_id: Number(fields.price_minute_id) || 0,
        label_id: Number(fields.label_id) || 0,
        two_label_ids: String(fields.two_label_ids ?? '')
          .split(',')
          .filter(Boolean)
          .map(Number),
      })
      return done()
    }),
    'match/MatchOrder/retryOrderV2': own((call, match) => {
      // If a request is running already, perhaps from an earlier tap, this succeeds without
      // pushing a second one.
      if (runningMatch(call.world, call.me)) return done()
      if (match.chosen || match.cancelled_at || match.signed.length) return refuse('倾诉单已结束，请重新发单')
      pushAnew(call, match)
      return done()
    }),
    'match/MatchOrder/cancel': own((call, match) => {
      if (match.cancelled_at) return done()
      if (!isRunning(match)) return refuse('倾诉单已结束')
      // In seconds, unlike ends_at, which is in milliseconds. It is set before the listeners are
      // told, so that they are told of a cancelled request.
      match.cancelled_at = nowInSeconds()
      tellListeners(call, match)
      return done()
    }),
    // A call tells of its beginning anew until it has been heard.
    'match/MatchOrder/confirm': own((call, match) => {
      const { fields, me, world } = call
      const listener = world.people[Number(fields.teacher_uid)]
      // An unknown teacher_uid gives undefined, which is not among the signed ids, so it is
      // refused here as well.
      if (!match.signed.includes(listener?.id)) return refuse('这位老师没有报名')
      // Only the first choice needs a running request and spends the coupon. A repeat for the same
      // listener skips this and gets the same address, even after the time is up.
      if (!match.chosen) {
        if (!isRunning(match)) return refuse('选人超时，订单已取消')
        match.chosen = listener.id
        if (match.coupon_id) spendCoupon(call, match, listener)
        tellListeners(call, match)
      }
      if (match.chosen !== listener.id) return refuse('您已选择了其他老师')
      return done({ url: `/chat/${me.id}/${listener.id}/${openChat(world, me, listener).mark_id}` })
    }),
    ...hallPaths,
  },
  tables: () => ({ matches: {}, match_ms: MATCH_MS, dispatches: {} }),
  cast: addDispatches,
}

/** The talk is paid for: it runs in their conversation, so that the next call there begins without an order. */
function spendCoupon(call: Call, { coupon_id, by }: Match, listener: Person) {
  const { coupons, people } = call.world
  coupons[coupon_id].isUsed = true
  startFreeCall(call, people[by], listener, coupons[coupon_id].free_minutes ?? 0)
}

/** A running request as its user sees it. */
function tell(world: World, { order_id, coupon_id, notified, signed, ends_at, by }: Match) {
  // The cast holds because only listeners are notified and sign up.
  const listeners = (ids: number[]) => ids.map((id) => world.people[id] as Provider)
  return {
    order_data: { order_id, coupon_id, page: signed.length ? 'match' : 'connection' },
    connection_data: {
      push_count: notified.length,
      teacher_list: listeners(notified).map(({ headimg }) => ({ headimg })),
    },
    ...(signed.length && {
      match_data: {
        teacher_list: listeners(signed).map((one) => toCard(world, one, world.people[by])),
        count_down_ms: Math.max(0, ends_at - Date.now()),
        tip: '点一下就能和TA通话，聊得来再继续',
      },
    }),
  }
}
