/*
 * Sells listeners places where they are seen first. An order keeps the package id in its note, and
 * a review under KIND decides it; world.promotions then holds the result by order number. What a
 * listener sees of a package is not stored but worked out by statusOf from their latest order and
 * its decision. Approval moves the listener forward until the days run out, refusal gives the
 * coins back.
 */
import { concerning, done, type Reach, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { notify } from '../notices/notice'
import { boughtBy, createOrder } from '../orders/order'
import { findWare } from '../prices/wares'
import type { Review } from '../reviews'
import { moveCoins } from '../wallet'
import { type Promotion, promotions, rules } from './packages'

declare module '../engine/world' {
  interface World {
    /** What listeners have bought to be seen first, once it is decided, by their order's number. */
    promotions: Record<string, { result: 1 | 2; ends_at: number }>
  }
}

const KIND = 'promotion'
/**
 * Marks orders as promotions; ordersOf finds them again by this kind.
 */
const PROMOTION_ORDER = 8
/** The service does not promote everybody. */
const REFUSED = 28

const offered = concerning(
  ({ fields }) => promotions.find(({ id }) => id === Number(fields.package_id)),
  '该广告包已下架',
)

/** Listeners buy places where they are seen first. Each is looked at once it is paid. */
export const promotion: Subject = {
  paths: {
    'teacher/TeacherAdPackages/index': signedIn(({ me, world }) =>
      done(
        promotions.map((one) => ({
          id: one.id,
          name: one.name,
          price: `${Math.min(...Object.values(one.prices))}元起`,
          positions: one.places.map((name) => ({ name })),
          apply_status: statusOf(world, me, one),
          max_purchase: 1,
        })),
      ),
    ),
    'teacher/TeacherAdPackageView/getView': offered(({ me, world }, one) =>
      done({
        id: one.id,
        package_id: one.id,
        package_name: one.name,
        content: describe(one),
        applys_status: statusOf(world, me, one),
      }),
    ),
    'teacher/TeacherAdPackageApplys/getConfig': offered((_, one) =>
      done({
        name: one.name,
        prices: Object.entries(one.prices).map(([duration, price]) => ({ duration: Number(duration), price })),
      }),
    ),
    'teacher/TeacherAdOrders/create': offered(({ fields, me, world }, one) => {
      const ware = findWare(world, 'PROMOTION')
      const days = Number(fields.duration)
      // The price comes from the package, whatever the request says. A duration that is not
      // listed, such as 1 day, finds no price and is refused.
      const price = one.prices[days]
      if (!me.listener || !ware || !price) return refuse('请选择购买天数')
      if (me.id === REFUSED) return done({ is_blacklist: 1, text: '您的资料还不完整，完善后即可购买推广服务。' })
      const status = statusOf(world, me, one)
      if (status === -2) return done({ is_blacklist: 1, text: '' })
      // After a refusal, or once the days have run out, the same package can be bought again.
      if (status === 0 || status === 1) return refuse('您已购买该广告包')
      const order = createOrder(
        world,
        me,
        { ...ware, name: `${one.name} ${days}天`, price, days },
        { count: 1, coupon_id: 0, kind: PROMOTION_ORDER, note: String(one.id), review: KIND },
      )
      return done({ order_id: order.order_id, pay_status: order.pay_status, is_blacklist: 0, text: '' })
    }),
    'teacher/TeacherAdPackages/getExplainRule': signedIn(() =>
      done({ content: rules.map((text) => ({ text })), img_url: '/uploads/code/Velqa推广服务.svg' }),
    ),
  },
  tables: () => ({ promotions: {} }),
  reviews: { promotion: decide },
}

/** -2 full, -1 free, 0 waits for its review, 1 is shown, 2 refused. */
function statusOf(world: World, me: Person, { id, isFull }: Promotion) {
  // The latest order for this package counts, so buying again after a refusal shows as waiting.
  const order = ordersOf(world, me).findLast(({ note }) => note === String(id))
  const decided = order && world.promotions[order.order_id]
  if (order && !decided) return 0
  // Comes before the check for a full package, so that a running promotion still shows as running.
  if (decided?.result === 1 && decided.ends_at > nowInSeconds()) return 1
  if (isFull) return -2
  // An approved order whose time is over falls through to -1, as if nothing had been bought.
  return decided?.result === 2 ? 2 : -1
}

const ordersOf = (world: World, me: Person) => boughtBy(world, me).filter(({ kind }) => kind === PROMOTION_ORDER)

/** The one that has waited longest. */
function decide(reach: Reach, { id, result, msg }: Review) {
  const { world } = reach
  const person = world.people[Number(id)]
  const order = ordersOf(world, person).find(({ order_id }) => !world.promotions[order_id])
  // Without an undecided order or a result there is nothing to settle.
  if (!order || !result) return
  // The days count from the decision, not from the purchase.
  const ends_at = nowInSeconds() + order.days * DAY_S
  // From here on the order counts as decided, so a further decision goes to the next one and this
  // one is not refunded twice.
  world.promotions[order.order_id] = { result, ends_at }
  // The later end wins: a 7-day package approved while 30 days are running does not shorten them.
  if (result === 1 && person.listener) person.listener.first_until = Math.max(person.listener.first_until ?? 0, ends_at)
  if (result === 2)
    moveCoins(world, person, order.pay_price, `${order.title}退款`, { why: 'refund', order_id: order.order_id })
  const text =
    result === 1
      ? `“${order.title}”已上架，来访者会最先看到您。`
      : `“${order.title}”未通过审核：${msg}。费用已退回Velqa豆余额。`
  notify(reach, person.id, { kind: 'system', title: '推广服务审核通知', text })
}

const describe = ({ name, picture, words, places }: Promotion) =>
  [
    `<p><strong>${name}</strong></p>`,
    ...words.map((text) => `<p>${text}</p>`),
    `<p><img src="/uploads/banner/${picture}.png"></p>`,
    `<ul>${places.map((place) => `<li>${place}</li>`).join('')}</ul>`,
  ].join('')
