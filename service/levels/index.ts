/*
 * Shows a listener their level, the movements behind their points, and figures about their sales
 * and free calls. Nothing is stored here: points and level come from points.ts and the figures
 * from the orders served, worked out anew for each request. Sales and free orders are told apart
 * by their prices, and the rates set one group against the other by who placed the orders.
 */
import { pageOf } from '../engine/lists'
import { done, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds, writeTime } from '../engine/time'
import { type Order, servedBy } from '../orders/order'
import { levelOf, levels, movementsOf, pointsOf } from './points'

/**
 * The numbers repeat SERVED, REFUNDED and words in points.ts and have to change with them.
 */
const rules =
  '<p>每完成一次服务，积 <b>10</b> 分；收到一次好评，积 <b>2</b> 分。</p><p>订单退款扣 10 分，收到差评扣 5 分。积分每天结算，等级随积分升降。</p>'

/** How the service rates a listener. */
export const ratings: Subject = {
  paths: {
    'integral/TeacherLevel/details': signedIn(({ me, world }) => {
      const level = levelOf(world, me)
      // A level ends where the next one starts; 0 says that there is none above it. The list thus
      // reads 1500~2999, 3000~4499 and 4500以上.
      const endOf = (place: number) => levels[place + 1]?.from ?? 0
      // Below 1500 points there is no level and the field stays undefined. indexOf works because
      // levelOf hands out the very object from levels.
      return done({
        level: level && { ...level, start_integral: level.from, end_integral: endOf(levels.indexOf(level)) },
        level_list: levels.map(({ name, icons, from }, place) => ({
          name,
          icons,
          integral: endOf(place) ? `${from}~${endOf(place) - 1}` : `${from}以上`,
        })),
        teacher_integral: pointsOf(world, me),
        rule_html: rules,
      })
    }),
    'integral/TeacherLog/getPageList': signedIn(({ fields, me, world }) =>
      done(
        pageOf(movementsOf(world, me), fields, ({ name, points, at }) => ({
          name,
          create_time: writeTime(at),
          type: points < 0 ? 1 : 0,
          integral: Math.abs(points),
        })),
      ),
    ),
    // There is none at present.
    'integral/TeacherLog/getNotice': () => done({ teacher_integral: '' }),
    'order/ServiceData/details': signedIn(({ me, world }) => {
      const served = servedBy(world, me)
      // Refunded orders are taken out of the sales, while free ones stay in their group whatever
      // became of them.
      const sold = served.filter((order) => !isFree(order) && order.refund?.result !== 1)
      const free = served.filter(isFree)
      const since = (days: number) => nowInSeconds() - days * DAY_S
      // From 48 to 24 hours ago, counted from this moment and not from midnight.
      const yesterday = sold.filter(({ paid_at }) => paid_at > since(2) && paid_at <= since(1))
      const called = free.filter(({ used }) => used)
      /** Of those who had a free call in these days, how many have bought since. */
      const rate = (days: number) => {
        // The Set counts a person once, however many free orders they had. With three callers of
        // whom one appears among the sales, the rate is 33.
        const callers = new Set(free.filter(({ paid_at }) => paid_at > since(days)).map(({ by }) => by))
        return percent([...callers].filter((by) => sold.some((order) => order.by === by)).length, callers.size)
      }
      // rep_money adds up those of yesterday's sales whose buyer also has a free order with this
      // listener.
      return done({
        total_sales: sold.length,
        yesterday_sales: yesterday.length,
        free_call_total: called.reduce((sum, { used = 0 }) => sum + used, 0),
        free_call: called.length,
        rate_thirty: percent(called.length, free.length),
        seven_rate: rate(7),
        thirty_rate: rate(30),
        rep_rate: rate(2),
        rep_money: yesterday
          .filter(({ by }) => free.some((order) => order.by === by))
          .reduce((sum, { pay_price }) => sum + pay_price, 0),
      })
    }),
  },
}

const isFree = ({ full_price, minute_price }: Order) => !full_price && !minute_price
/**
 * Gives 0 where there is nothing to compare with, as dividing by zero would give NaN.
 */
const percent = (part: number, all: number) => (all ? Math.round((part / all) * 100) : 0)
