import { addBanners } from '../banners'
import { discountsOf } from '../coupons'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { asUser } from '../people/person'
import { countAround } from '../relations'
import { countFavourites } from '../social'
import { storeOf } from '../wallet/store'

declare module '../engine/world' {
  interface Person {
    /** What the service still has to tell them; each text is handed out once. */
    serviceMessages?: string[]
  }
}

const TRAINING = 16

/** The person's own record, and what their tab asks for besides. */
export const me: Subject = {
  paths: {
    'user/User/getV3UserInfo': signedIn(({ fields, me, world }) => {
      const person = world.people[fields.user_id] ?? me
      // What waits for its review is there for nobody else.
      const { phone, ...shown } = asUser(person === me ? { ...me, ...pickShown(me) } : person)
      return done(
        person === me
          ? { user: { ...shown, phone, phoned: hideDigits(phone), shop: storeOf(world, me) }, ...countsOf(world, me) }
          : { user: shown },
      )
    }),
    'user/Msg/getList': signedIn(({ me }) => {
      const texts = me.serviceMessages ?? []
      me.serviceMessages = []
      return done(texts.map((msg) => ({ msg })))
    }),
    'coupon/CouponUser/remind': signedIn(({ me, world }) => {
      const [next] = discountsOf(world, me)
        .map(({ ends_at, price }) => ({ countdown: ends_at - nowInSeconds(), price_text: `¥${price}` }))
        .filter(({ countdown }) => countdown > 0 && countdown < DAY_S)
        .sort((a, b) => a.countdown - b.countdown)
      return done(next ?? { countdown: 0 })
    }),
    'user/User/setupOnlineStatus': signedIn(({ fields, me }) => {
      const state = Number(fields.online_state)
      if (!me.listener || ![0, 1, 2].includes(state)) return refuse('操作失败')
      me.listener.status = state as 0 | 1 | 2
      // Nobody can order from a listener who rests.
      me.listener.isOnLeave = state === 0
      return done()
    }),
  },
  cast(world) {
    addBanners(world, TRAINING, '倾听师进阶课，本周开讲', '倾听师成长营')
  },
}

const pickShown = ({ changes = {}, headimg, nickname }: Person) => ({
  headimg: changes.headimg ?? headimg,
  nickname: changes.nickname ?? nickname,
})

const hideDigits = (phone: string) => phone.replace(/^(.{3}).{4}/, '$1****')

/** What has gathered around somebody. */
const countsOf = (world: World, me: Person) => ({
  ...countAround(world, me),
  collection: countFavourites(world, me),
  help: Object.values(world.posts).filter(({ by }) => by === me.id).length,
  answer: Object.values(world.answers).filter(({ by }) => by === me.id).length,
  customer: me.customers?.length ?? 0,
  red_point: 0,
})
