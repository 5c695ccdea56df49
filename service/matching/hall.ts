/*
 * Shows listeners the requests and ready-paid orders they can take, and handles their taking them.
 * The two kinds live in separate tables but share one list and one grab call, which looks an
 * order_id up in both. A match only gathers sign-ups, and its user chooses later; a dispatch goes
 * at once to the first listener and becomes a paid order. What a row shows is worked out from
 * those records each time, so no tab or button state is stored.
 */
import { cut } from '../engine/lists'
import { type Call, done, refuse, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { createOrder, markPaid } from '../orders/order'
import { sellsMinutes } from '../prices'
import { minuteOf } from '../prices/goods'
import { nameWishes } from './choices'
import { isRunning, type Match, signUp } from './request'

declare module '../engine/world' {
  interface World {
    /** Orders that the service hands out: the first listener who wants one has it. */
    dispatches: Record<number, Dispatch>
  }
}

interface Dispatch {
  order_id: number
  by: number
  title: string
  category: string
  tip: string
  price: number
  minutes: number
  /** Milliseconds since 1970. */
  ends_at: number
  taker?: number
}

/** The tabs of the hall. */
const OPEN = 1
const SIGNED = 2
const WON = 3

/** Where listeners see who asks for a talk, and sign up. */
export const hallPaths = {
  'order/Grab/takePageList': signedIn(({ fields, me, world }) => {
    if (!me.identity_id) return refuse('只有倾听师可以接单')
    const tab = Number(fields.take_tab) || OPEN
    // Matches stand before dispatches whatever their age. Cutting the joined list lets a page run
    // from one kind into the other, and count is the length before the cut.
    const rows = [
      ...newestFirst(world.matches)
        .filter(isOnTab(tab, me))
        .map((match) => matchRow(world, match, me)),
      ...newestFirst(world.dispatches)
        .filter((one) => (tab === OPEN ? isOpen(one) : tab === WON && one.taker === me.id))
        .map((one) => dispatchRow(world, one)),
    ]
    return done({ list: cut(rows, fields), count: rows.length })
  }),
  'order/Grab/grab': signedIn((call) => {
    const { fields, me, world } = call
    const match = world.matches[Number(fields.order_id)]
    const dispatch = world.dispatches[Number(fields.order_id)]
    // A match is there only for the listeners it was sent to, a dispatch for anyone with an
    // identity_id.
    const isThere = match?.notified.includes(me.id) || (dispatch && me.identity_id)
    if (!isThere) return refuse('订单不存在')
    // Whoever sells no minutes gets a successful answer with minute_status true, and nothing is
    // signed up for or taken.
    if (!sellsMinutes(me)) return done({ minute_status: true })
    return match ? signUpFor(call, match, me) : take(call, dispatch, me)
  }),
}

function signUpFor(call: Call, match: Match, me: Person) {
  // Asked first, so that a second tap succeeds even after the request has ended, and signs nobody
  // up twice.
  if (match.signed.includes(me.id)) return done({ minute_status: false })
  if (match.cancelled_at) return refuse('用户已取消发单')
  if (!isRunning(match)) return refuse(match.chosen ? '用户已选择其他老师' : '报名时间已结束')
  signUp(call, match, me)
  return done({ minute_status: false })
}

/** It has been paid for already: from now on it is an order like any other. */
function take(call: Call, dispatch: Dispatch, me: Person) {
  if (dispatch.taker === me.id) return done({ minute_status: false })
  if (!isOpen(dispatch)) return refuse('手慢了，订单已被抢走')
  // Nothing is awaited between the check above and this line, so two listeners cannot both find
  // the order open.
  dispatch.taker = me.id
  // Dispatch 990002 becomes one order of 30 minutes with 60 as both full and paid price, without a
  // coupon. Its category, not its title, becomes the order's title.
  const { by, minutes, price, category: title } = dispatch
  const paid = { title, minutes, full_price: price, pay_price: price, count: 1, coupon_id: 0 }
  markPaid(call, createOrder(call.world, call.world.people[by], minuteOf(call.world, me), paid))
  return done({ minute_status: false })
}

/**
 * Number-like keys come out in ascending order, so reversing puts the highest id first. That is
 * the newest as long as ids grow.
 */
const newestFirst = <Entry>(table: Record<number, Entry>) => Object.values(table).reverse()
const isOpen = ({ taker, ends_at }: Dispatch) => !taker && Date.now() < ends_at

/** What nobody chose in time disappears for those who had signed up, too. */
function isOnTab(tab: number, { id }: Person) {
  return (match: Match) => {
    // Signing up moves a request from the first tab to the second at once. One that was chosen
    // stays on the second and also appears on the third for its winner.
    const hasSigned = match.signed.includes(id)
    if (tab === OPEN) return !hasSigned && match.notified.includes(id) && isRunning(match)
    if (tab === SIGNED) return hasSigned && Boolean(isRunning(match) || match.chosen || match.cancelled_at)
    return match.chosen === id
  }
}

function matchRow(world: World, match: Match, me: Person) {
  const { headimg, nickname } = world.people[match.by]
  return {
    type: 1,
    order_id: match.order_id,
    match_order: {
      count_down: Math.max(0, match.ends_at - Date.now()),
      cate: nameWishes(match),
      user: { headimg, nickname },
      uid: match.by,
      price_data: { price: match.price_minute_id || '', unit: '/分钟以内' },
      button_data: buttonFor(match, me),
    },
  }
}

function buttonFor({ chosen, cancelled_at, signed }: Match, { id }: Person) {
  // The order matters: the winner has signed up too and would otherwise be told to go on waiting.
  // Likewise, the outcome has to come before the plain sign-up.
  if (chosen === id) return { button: 5, button_tip: 'TA选择了您，去聊聊吧' }
  if (chosen) return { button: 3, button_tip: 'TA选择了其他老师，下次再接再厉' }
  if (cancelled_at) return { button: 4, button_tip: '用户取消了这次倾诉' }
  if (signed.includes(id)) return { button: 2, button_tip: '被选中后会直接来电，请留意接听' }
  return { button: 1, button_tip: '用户正在等待，想马上找人聊聊' }
}

function dispatchRow(world: World, order: Dispatch) {
  const { id, headimg, nickname } = world.people[order.by]
  return {
    type: 2,
    order_id: order.order_id,
    order_dispatch: {
      title: order.title,
      status_type: order.taker ? 2 : 1,
      status_text: order.taker ? '已成交' : '',
      count_down: order.taker ? 0 : Math.max(0, order.ends_at - Date.now()),
      user: { id, headimg, nickname },
      order_category_text: order.category,
      tip: order.tip,
      price_data: {
        symbol: '￥',
        price: order.price,
        slash: '/',
        order_time: order.minutes,
        order_time_unit: '分钟',
      },
      button_data: order.taker ? { button: 2, button_tip: '前往服务' } : { button: 1, button_tip: '立即抢单' },
    },
  }
}

const HOUR_MS = 3_600_000

/** One that anybody can have, and one that 27 has. */
export function addDispatches({ dispatches }: World) {
  // The time left starts at 3,599,000 milliseconds, one second short of an hour.
  const usual = { title: '派单', ends_at: Date.now() + HOUR_MS - 1000 }
  dispatches[990_001] = {
    ...usual,
    order_id: 990_001,
    by: 1002,
    category: '语音通话',
    tip: '和妈妈吵了一架，想找人聊聊原生家庭的事',
    price: 30,
    minutes: 15,
    taker: 27,
  }
  // Having no taker, this one is open to every listener until ends_at; the one above starts as won
  // by 27, without passing through take.
  dispatches[990_002] = {
    ...usual,
    order_id: 990_002,
    by: 1004,
    category: '语音通话',
    tip: '异地第二年，今晚又吵架了，希望老师有耐心',
    price: 60,
    minutes: 30,
  }
}
