/*
 * Ranks listeners by what they earned or how many orders were paid within a number of days. A
 * request picks the people, the measure and the days; rank turns them into an order, and board
 * ranks a second time for the day before to tell how the asking person has moved. Windows end at
 * midnight, so a board stays the same through the day as long as its entries and listeners do.
 */
import { codeFor } from '../engine/files/code'
import { done, type Subject, signedIn } from '../engine/subject'
import { DAY_S, midnight, writeDay } from '../engine/time'
import type { Person, World } from '../engine/world'
import { listenersOf, type Provider } from '../listeners/listener'
import { servedBy } from '../orders/order'
import { sum } from '../wallet/book'
import { rules } from './rules'

const LONGEST = 30
const RISEN = 2
const FALLEN = 3

/** What counts on a board, between two moments. */
type Measure = (world: World, id: number, from: number, to: number) => number

/**
 * Withdrawals are left out, so taking money out does not cost a place. The window includes its
 * start and leaves out its end, so an entry at midnight counts for one day and not for two.
 */
const income: Measure = ({ book }, id, from, to) =>
  sum(
    book.filter(
      ({ owner, purse, why, timestamp }) =>
        owner === id && purse === 'income' && why !== 'withdrawal' && timestamp >= from && timestamp < to,
    ),
  )

/**
 * Goes by the time of payment, with the same half-open window.
 */
const orders: Measure = (world, id, from, to) =>
  servedBy(world, { id }).filter(({ paid_at }) => paid_at >= from && paid_at < to).length

/** Listeners in the order of what they have earned, how new they are, and how much they take on. */
export const leaderboards: Subject = {
  paths: {
    'teacher/Teacher/leaderboard': ({ me, world }) => done(board(world, me, listenersOf(world), income, Infinity)),
    'teacher/Teacher/newStarList': ({ fields, me, world }) => {
      const stars = listenersOf(world).filter(({ listener }) => listener.isNew)
      return done(board(world, me, stars, income, daysOf(fields)))
    },
    'teacher/Teacher/TakeOrderList': ({ fields, me, world }) =>
      done(board(world, me, listenersOf(world), orders, daysOf(fields))),
    'teacher/Teacher/rankingDescribe': ({ origin }) =>
      done({ ...rules, poster: { qrcode: codeFor(`${origin}/site`) } }),
    'order/RankList/getList': signedIn(({ me, world }) => {
      // Ranks everybody before the list is cut, so a person in place 45 still learns their number.
      // Someone who is no listener gets 0, as findIndex gives -1.
      const all = rank(world, listenersOf(world), orders, 30, midnight())
      return done({
        list: all.slice(0, LONGEST).map((one, at) => ({ no: at + 1, picture: one.headimg, name: one.nickname })),
        userInfo: { picture: me.headimg, name: me.nickname, no: all.findIndex(({ id }) => id === me.id) + 1 },
      })
    }),
  },
}

/**
 * Without a time_range the board covers one day.
 */
const daysOf = ({ time_range }: Record<string, unknown>) => ({ last_week: 7, last_month: 30 })[String(time_range)] ?? 1

/** Up to the last midnight. Who has come equally far stands as in the directory. */
function rank(world: World, people: Provider[], measure: Measure, days: number, end: number) {
  // Measured once for each person, as sorting compares the same person many times. With Infinity
  // for the days the start is -Infinity, and everything before the end counts.
  const reached = new Map(people.map(({ id }) => [id, measure(world, id, end - days * DAY_S, end)]))
  // Copies the list, and a stable sort keeps equals in the order in which they came.
  return people.toSorted((a, b) => Number(reached.get(b.id)) - Number(reached.get(a.id)))
}

function board(world: World, me: Person | undefined, people: Provider[], measure: Measure, days: number) {
  const end = midnight()
  const today = rank(world, people, measure, days, end)
  const place = (all: Provider[]) => all.findIndex(({ id }) => id === me?.id) + 1
  // Both rankings hold the same people, so someone outside them has 0 twice and counts as unmoved.
  // From place 5 to 3 gives RISEN with a trend_number of 2, from 3 to 5 gives FALLEN with 2.
  const [now, before] = [place(today), place(rank(world, people, measure, days, end - DAY_S))]
  // One second before midnight still lies in the last day counted, so the board bears that day's
  // date.
  return {
    date: writeDay(end - 1),
    list: today.slice(0, LONGEST).map(({ id, headimg, nickname, listener }, at) => ({
      id,
      headimg,
      nickname,
      ranking: at + 1,
      chat_button: id !== me?.id && !listener.isOnLeave ? 1 : 0,
    })),
    userData: me?.identity_id
      ? {
          id: me.id,
          headimg: me.headimg,
          nickname: me.nickname,
          todayRank: now,
          trend: now && now < before ? RISEN : now > before ? FALLEN : 1,
          trend_number: Math.abs(now - before),
        }
      : undefined,
  }
}
