import { addBanners } from '../banners'
import { couponsOf } from '../coupons'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'

declare module '../engine/world' {
  interface Person {
    /** What the service still has to tell them; each text is handed out once. */
    serviceMessages?: string[]
  }
}

const TRAINING = 16
const SOON_S = 24 * 3600

/** What only a person's own tab asks for. */
export const me: Subject = {
  paths: {
    'user/Msg/getList': signedIn(({ me }) => {
      const texts = me.serviceMessages ?? []
      me.serviceMessages = []
      return done(texts.map((msg) => ({ msg })))
    }),
    'coupon/CouponUser/remind': signedIn(({ me, world }) => {
      const [next] = couponsOf(world, me)
        .filter(
          ({ isTaken, isUsed, free_minutes, ends_at }) =>
            isTaken && !isUsed && !free_minutes && ends_at > nowInSeconds(),
        )
        .sort((a, b) => a.ends_at - b.ends_at)
      const countdown = next ? next.ends_at - nowInSeconds() : 0
      return done(countdown > 0 && countdown < SOON_S ? { countdown, price_text: `¥${next.price}` } : { countdown: 0 })
    }),
    'user/User/setupOnlineStatus': signedIn(({ fields, me }) => {
      const state = Number(fields.online_state)
      if (!me.listener || ![0, 1, 2].includes(state)) return refuse('操作失败')
      me.listener.status = state as 0 | 1 | 2
      return done()
    }),
  },
  cast(world) {
    addBanners(world, TRAINING, '倾听师进阶课，本周开讲')
  },
}
