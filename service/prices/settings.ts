/*
 * Shows listeners their prices and stores the ones they submit, both for the minute and for single
 * sessions by text, voice or video. The readers go through newest and statusOf, so an owner sees
 * the price they asked for even while it waits. The writers turn their differently shaped forms
 * into Change tuples and pass them to save, which checks the whole list before it touches any
 * goods. Sessions are matched with form fields by position, so sessionsOf has to return them in
 * the order of LENGTHS.
 */
import { done, forListeners, refuse, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { type Goods, LENGTHS, markCard, minuteOf, sessionsOf } from './goods'
import { askPrice, newest, statusOf } from './review'

/** Where listeners say what a minute and a single service cost. Two pages lead to the same prices. */
export const settings = {
  'teacher/Goods/getCallPrice': forListeners(({ me, world }) => {
    const minute = minuteOf(world, me)
    return done({ open: isOpen(minute), price: newest(minute), status: statusOf(minute) })
  }),
  'teacher/Goods/setCallPrice': forListeners(({ fields, me, world }) => {
    const minute = minuteOf(world, me)
    const price = Number(fields.price)
    if (!(price >= 1)) return refuse('价格最低不能小于1元/分钟')
    // Rounding must leave the number as it is: 2.5 passes, 2.55 is refused. NaN never gets here,
    // because the negated comparison above already refuses it.
    if (price !== Number(price.toFixed(1))) return refuse('价格只能设置1位小数')
    return save(world, me, [[minute, price, !Number(fields.open)]])
  }),

  'teacher/Setup/textService': forListeners(({ me, world }) => done(asGroup(world, me, 'text'))),
  'teacher/Setup/callService': forListeners(({ me, world }) => done(asGroup(world, me, 'voice'))),
  'teacher/Setup/videoService': forListeners(({ me, world }) => done(asGroup(world, me, 'video'))),
  'teacher/Setup/saveOnceServices': forListeners(({ fields, me, world }) => {
    const groups = { text: 'text', call: 'voice', video: 'video' } as const
    const changes = Object.entries(groups).flatMap(([name, way]) => {
      // A group missing from the form yields NaN prices for its sessions, and save then refuses
      // the whole submission.
      const { price = {}, open } = fields[name] ?? {}
      const sessions = sessionsOf(world, me, way)
      // Whoever has opened some of them by the other page keeps just these.
      const areOpen = sessions.some((one) => !one.isClosed)
      return sessions.map((one, at): Change => {
        // With the group switched on, a mix of open and closed sessions stays as it was; if none
        // was open, areOpen is false and they all open. Switched off, they all close.
        const isClosed = Number(open) ? areOpen && one.isClosed : true
        return [one, Number(price[`price${LENGTHS[at]}`]), isClosed]
      })
    })
    return save(world, me, changes)
  }),

  'teacher/Setup/services': forListeners(({ me, world }) => {
    const sessions = sessionsOf(world, me, 'text')
    const members = sessions.flatMap((one, at) => [
      [`tax${LENGTHS[at]}`, newest(one)],
      [`minutes${LENGTHS[at]}`, isOpen(one)],
    ])
    // The minimum is 0 as soon as one session has a price waiting.
    return done({ ...Object.fromEntries(members), status: Math.min(...sessions.map(statusOf)) })
  }),
  'teacher/Setup/submitServices': forListeners(({ fields, me, world }) => {
    const sessions = sessionsOf(world, me, 'text')
    const changes = sessions.map((one, at): Change => {
      const minutes = LENGTHS[at]
      return [one, Number(fields[`price${minutes}`]), !Number(fields[`minutes${minutes}`])]
    })
    return save(world, me, changes)
  }),

  /** What the menu of all settings says of each. */
  'teacher/Setup/getList': signedIn(({ me, world }) => {
    const { listener, about, ownLabels = [] } = me
    const sum = (own: number) => `${own}元`
    // The lowest price among the open sessions, counting prices that still wait.
    const least = (way: Goods['way']) => {
      const open = sessionsOf(world, me, way).filter(({ isClosed }) => !isClosed)
      return open.length ? `${sum(Math.min(...open.map(newest)))}起` : '未开启'
    }
    const minute = listener && minuteOf(world, me)
    return done({
      user_label: ownLabels.flatMap(({ kind, text }) => (kind < 4 ? [text] : [])).join('、'),
      other: about?.familysituation ?? listener?.family ?? '',
      minuteCallPrice: minute ? (minute.isClosed ? '未开启' : `${sum(newest(minute))}/分钟`) : '',
      price: listener ? least('text') : '',
      call_price: listener ? least('voice') : '',
    })
  }),

  'teacher/Setup/callSetup': forListeners(({ me, world }) =>
    done(
      sessionsOf(world, me, 'voice').map((one) => ({
        tax: newest(one),
        minutes: isOpen(one),
        status: statusOf(one),
      })),
    ),
  ),
  'teacher/Setup/submitCallSetup': forListeners(({ fields, me, world }) => {
    // Rows belong to sessions by position. A missing row gives NaN as its price, so save refuses
    // the list.
    const rows: { message?: unknown; minutes?: unknown }[] = Array.isArray(fields.list) ? fields.list : []
    const changes = sessionsOf(world, me, 'voice').map((one, at): Change => {
      return [one, Number(rows[at]?.message), !Number(rows[at]?.minutes)]
    })
    return save(world, me, changes)
  }),
}

/** Of anything that is sold. */
export const HIGHEST = 100_000

type Change = [goods: Goods, price: number, isClosed: boolean | undefined]

const isOpen = ({ isClosed }: Goods) => (isClosed ? 0 : 1)

/** All of them or none. What is closed or opened counts at once, a price once it has been looked at. */
function save(world: World, me: Person, changes: Change[]) {
  // Written as a negated range so that NaN counts as wrong too; 0 is refused, HIGHEST itself is
  // allowed.
  const wrong = changes.find(([, price]) => !(price > 0 && price <= HIGHEST))
  if (wrong) return refuse(`请填写“${wrong[0].name}”的价格`)
  // This has to be worked out before the loop: askPrice changes what newest returns, so afterwards
  // a raise from 5 to 6 would look unchanged.
  const isNew = changes.some(([goods, price]) => price !== newest(goods))
  for (const [goods, price, isClosed] of changes) {
    goods.isClosed = isClosed
    askPrice(world, goods, price)
  }
  markCard(world, me)
  return done({}, isNew ? '提交成功，新价格审核后生效' : '保存成功')
}

function asGroup(world: World, me: Person, way: Goods['way']) {
  const sessions = sessionsOf(world, me, way)
  const members = sessions.flatMap((one, at) => [
    [`price${LENGTHS[at]}`, newest(one)],
    [`price${LENGTHS[at]}_status`, statusOf(one)],
  ])
  return { ...Object.fromEntries(members), open: Math.max(...sessions.map(isOpen)) }
}
