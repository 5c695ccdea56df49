/*
 * Sells a proof of listening hours and follows it from purchase to download. The state is not
 * stored but worked out by stateOf from the latest paid order and savedProof: for sale, bought,
 * then saved for the rest of the day. The update handler writes savedProof, which moves a bought
 * proof to saved; the next calendar day makes it for sale again.
 */
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { hoursOf } from '../levels/points'
import { findWare } from '../prices/wares'
import { orderFee, paidFees } from './fee'

declare module '../engine/world' {
  interface Person {
    /** The last proof of hours that has reached their phone. */
    savedProof?: { order_id: string; at: number }
  }
}

const PROOF_ORDER = 6
const FOR_SALE = 1
const BOUGHT = 2
const SAVED = 3
/**
 * Keyed by state, so the same text serves as the tip in the config and as the refusal when no new
 * proof can be bought.
 */
const tips = { [FOR_SALE]: '申请时长证明', [BOUGHT]: '下载证明', [SAVED]: '今日已下载，明天可再次申请' }
const SAVED_ON_PHONE = 2

/** A picture that says for how many hours somebody has listened. One a day. */
export const proof: Required<Pick<Subject, 'paths'>> = {
  paths: {
    'teacher/Proof/getConfig': signedIn(({ me, world }) => {
      // Until something has been paid, order is undefined, and the spread below then adds no
      // order_data.
      const [order] = proofsOf(world, me)
      const state = stateOf(world, me)
      return done({
        is_order: state,
        tip: tips[state],
        template: '/static/images/proof-sample.png',
        product: { price: findWare(world, 'PROOF')?.price },
        ...(order && { order_data: { is_order: order.order_id, teacher: textOf(world, me) } }),
      })
    }),
    'teacher/Proof/create': signedIn((call) => {
      const { me, world } = call
      const ware = findWare(world, 'PROOF')
      if (!me.listener || !ware) return refuse('成为倾听师后可以申请')
      const state = stateOf(world, me)
      return state === FOR_SALE ? orderFee(call, ware, { kind: PROOF_ORDER }) : refuse(tips[state])
    }),
    'teacher/Proof/update': signedIn(({ fields, me, world }) => {
      const [order] = proofsOf(world, me)
      // Just the latest paid proof can be reported as saved; an older or unpaid order is refused.
      if (!order || order.order_id !== String(fields.order_id)) return refuse('订单不存在')
      // Other values of is_download are answered with success too, but leave the proof in the
      // bought state.
      if (Number(fields.is_download) === SAVED_ON_PHONE)
        me.savedProof = { order_id: order.order_id, at: nowInSeconds() }
      return done()
    }),
  },
}

const proofsOf = (world: World, me: Person) => paidFees(world, me, findWare(world, 'PROOF'))

function stateOf(world: World, me: Person) {
  const [order] = proofsOf(world, me)
  if (!order) return FOR_SALE
  // A newly paid order has another id than the saved one, so it counts as bought whatever was
  // saved before.
  if (me.savedProof?.order_id !== order.order_id) return BOUGHT
  return dayOf(me.savedProof.at) === dayOf(nowInSeconds()) ? SAVED : FOR_SALE
}

/**
 * Uses the time zone of the running process. The text includes the year, so the same date a year
 * later is a different day.
 */
const dayOf = (seconds: number) => new Date(seconds * 1000).toDateString()

function textOf(world: World, me: Person) {
  const joined = new Date(me.reg_time * 1000)
  const told = me.application?.record ?? {}
  const [year, month, day] = me.birthday.split(/\D+/)
  // Details from the application win; without them the number is put together from the birthday
  // and the last four digits of the id, so 27 gives 0027. getMonth counts from 0, hence the 1
  // added below.
  return {
    name: told.idcard_name ?? me.nickname,
    id_number: told.idcard_number ?? `330106${year}${month}${day}${String(me.id).padStart(4, '0').slice(-4)}`,
    year: joined.getFullYear(),
    month: joined.getMonth() + 1,
    day: joined.getDate(),
    order_time: hoursOf(world, me),
  }
}
