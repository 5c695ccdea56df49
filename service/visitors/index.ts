/*
 * Lists who has looked at somebody's profile, page by page, and fills the world with such visits.
 * A request takes all visits to the caller, drops those that `isWanted` rejects, and only then
 * cuts out the page, so the counts fit the filter. `cast` and the `crowd` scene both write their
 * visits as short lines, which `toVisit` turns into records with a time counted back from now.
 */
import { chatBetween } from '../chat/conversation'
import { done, type Subject, signedIn } from '../engine/subject'
import { hoursAgo } from '../engine/time'
import type { Person, World } from '../engine/world'
import { servedBy } from '../orders/order'
import { crowd } from '../people/crowd'
import { type Visit, visitsTo } from '../relations'

const PAGE_LENGTH = 20
const CROWD = 160

/** Who has looked at a person's profile. */
export const visitors: Subject = {
  paths: {
    'mes/Message/getVisitors': signedIn(({ fields, me, world }) => {
      // A missing or zero limit becomes 20, and more than 100 is not given.
      const length = Math.min(Number(fields.limit) || PAGE_LENGTH, 100)
      // Pages count from 1: page 3 with 20 each starts at 60. Anything lower is page 1.
      const start = (Math.max(1, Number(fields.page) || 1) - 1) * length
      const visits = visitsTo(world, me).filter((visit) => isWanted(world, me, visit, fields))
      const list = visits.slice(start, start + length).map((visit, at) => {
        const { nickname, headimg, online_state } = world.people[visit.fans_id]
        // Only the first row says whether another page follows.
        const hasMore = at === 0 && visits.length > start + length
        return { ...visit, name: nickname, img: headimg, sock_online: online_state, online_state, sunlastshow: hasMore }
      })
      // `msg_sun` counts the unseen visits after this page, not those on it.
      return done({ list, msg_sun: visits.slice(start + length).filter(({ status }) => !status).length })
    }),
  },
  cast: ({ visits }) => void visits.push(...cast.map(toVisit)),
  scenes: {
    crowd({ people, visits }) {
      const listeners = Object.keys(people)
        .map(Number)
        .filter((id) => id > 10_000 && people[id].listener)
      for (let at = 0; at < CROWD; at++) {
        const hours = 100 + at * 3
        // One in nine is unseen: the 5th, the 14th, the 23rd and so on.
        const isSeen = at % 9 === 4 ? 0 : 1
        // Both lists need at least 160 people, one for each round.
        visits.push(toVisit([15, listeners[at], hours, isSeen]), toVisit([27, crowd[at].id, hours, isSeen]))
      }
    },
  },
}

/** A listener asks for those whom they have not answered yet, and for those who have, or have not, bought something. */
function isWanted(
  world: World,
  me: Person,
  { fans_id }: Visit,
  { reply_status, order_status }: Record<string, unknown>,
) {
  const isAnswered = chatBetween(world, me.id, fans_id)?.messages.some(({ from }) => from === me.id)
  const hasOrdered = servedBy(world, me).some(({ by }) => by === fans_id)
  // Each filter counts only when it is set. `order_status` 2 keeps those who have bought something
  // from the caller, any other set value those who have not.
  return !(reply_status && isAnswered) && !(order_status && hasOrdered !== (Number(order_status) === 2))
}

type Line = [to: number, visitor: number, hours: number, status: 0 | 1]

/** 27 has some for every filter. */
const cast: Line[] = [
  [27, 1009, 3, 0],
  [27, 1006, 8, 0],
  [27, 15, 20, 1],
  [27, 1002, 31, 1],
  [27, 1004, 48, 1],
  [27, 1007, 72, 1],
  [27, 1003, 130, 1],
  [15, 2009, 5, 0],
  [15, 2005, 28, 1],
  [15, 2014, 96, 1],
]

const toVisit = ([to, fans_id, hours, status]: Line): Visit => ({
  to,
  fans_id,
  create_timestamp: hoursAgo(hours),
  status,
})
