import { type Discount, FREE_MINUTES, giveDiscount, giveFreeTalk } from '../coupons'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person } from '../engine/world'
import { listenersOf } from '../listeners/listener'
import { statusOf } from '../listeners/rest'
import { sellsMinutes } from '../prices'

declare module '../engine/world' {
  interface Person {
    /** Has taken what newcomers get, or turned it down. */
    isWelcomed?: boolean
    /** What the app has for them besides. */
    offers?: { coupons?: boolean; invitation?: boolean; questions?: boolean; listener?: boolean }
  }
}

const POPUP_DELAY_S = 8

/** What the app offers by itself. */
export const offers: Subject = {
  paths: {
    'coupon/CouponTemplate/getNewUser': ({ me }) =>
      isNewcomer(me)
        ? done({ data: { status: 1, is_receive: 1 }, list: { experience: [freeTalk], coupon: [discount], benefit } })
        : done({ data: { status: 0 }, list: {} }),
    'coupon/CouponTemplate/getOldUserReturnList': signedIn(({ me }) =>
      done(me.offers?.coupons ? { is_pop: 1, list: returnCoupons.map(asTemplate) } : { is_pop: 0, list: [] }),
    ),
    'coupon/CouponTemplate/receive': signedIn(({ fields, me, world }) => {
      const isReturn = fields.gift_method === '6'
      if (!(isReturn ? me.offers?.coupons : isNewcomer(me))) return refuse('您已经领取过了', 2)
      if (isReturn) me.offers = { ...me.offers, coupons: false }
      else me.isWelcomed = true
      if (Number(fields.op) !== 1) return done()
      if (!isReturn) giveFreeTalk(world, me)
      for (const one of isReturn ? returnCoupons : [newcomerCoupon]) giveDiscount(world, me, one)
      return done({}, '领取成功')
    }),
    'coupon/CouponTasks/getList': signedIn(() => done({ list: tasks })),
    // Made once: who has said no is not asked again.
    'teacher/Teacher/getExperienceRec': signedIn(({ me, world }) => {
      if (!me.offers?.invitation) return done({ status: 0 })
      me.offers = { ...me.offers, invitation: false }
      const free = listenersOf(world).filter((one) => statusOf(one) === 1)
      const list = free.slice(0, 3).map(({ headimg, nickname }) => ({ headimg, nickname }))
      return done({ status: 1, pop_time: 10, tip: '现在有空的倾听师', count: free.length, list })
    }),
    'teacher/Teacher/getPopRec': signedIn(({ me, world }) => {
      const free = listenersOf(world).filter((one) => sellsMinutes(one) && statusOf(one) === 1)
      const teacher =
        free.find(({ listener }) => listener.subjects.some((one) => me.problems?.includes(one))) ?? free[0]
      if (!teacher || !me.offers?.listener) return done({ status: 0 })
      const { id, headimg, nickname, listener } = teacher
      const label = listener.subjects.map((topiclabel) => ({ topiclabel }))
      return done({
        status: 1,
        pop_time: POPUP_DELAY_S,
        teacher: { id, headimg, nickname, label, help_count: listener.helped },
      })
    }),
    'user/UserTag/checkTagQuestion': signedIn(({ me }) => done({ status: 0, open: me.offers?.questions ? 1 : 0 })),
  },
  scenes: {
    offers(world) {
      world.people[15].offers = { coupons: true, invitation: true, questions: true, listener: true }
      world.switches = { ...world.switches, teen_pop: true, teen_pop_status: true }
    },
  },
}

/** Visitors may be new, too. */
const isNewcomer = (me?: Person) =>
  !me || (!me.identity_id && !me.has_paid && !me.isWelcomed && nowInSeconds() - me.reg_time < 7 * DAY_S)

const freeTalk = {
  id: 701,
  name: '免费倾诉体验券',
  description: '马上就能用',
  price_text: `${FREE_MINUTES}分钟`,
  button: '领取',
}

const newcomerCoupon: Discount = { price: 10, min_price: 30, description: '新人优惠券' }
const discount = {
  id: 702,
  price_text: `￥${newcomerCoupon.price}`,
  min_price_text: `满${newcomerCoupon.min_price}元可用`,
  hour_text: '领取后7天内有效',
  description: '全部服务可用',
  button: '领取',
}

const benefit = [
  ['匿名倾诉', '只显示昵称', 'free'],
  ['随时停止', '不想说就挂断', 'secret'],
  ['严格保密', '只有你们知道', 'home'],
].map(([label, description, name]) => ({ label, description, pic: `/uploads/benefit/${name}.png` }))

const returnCoupons: Discount[] = [
  { price: 15, min_price: 50, description: '语音文字都可用' },
  { price: 30, min_price: 120, description: '长一点的谈话' },
]
const asTemplate = ({ price, min_price, description }: Discount, place: number) => ({
  id: 711 + place,
  name: '老朋友优惠券',
  price_text: `￥${price}`,
  min_price_text: `满${min_price}元可用`,
  description,
  limit_use_text: '7天内有效',
})

const tasks = [
  { name: '和倾听师通话', number: 2, order_number: 2, is_complete: 1, coupon_template: '满30减5元优惠券' },
  { name: '写一条评价', number: 0, order_number: 1, is_complete: 0, coupon_template: '满50减8元优惠券' },
  { name: '在树洞回应别人', number: 1, order_number: 3, is_complete: 0, coupon_template: '满100减15元优惠券' },
]
