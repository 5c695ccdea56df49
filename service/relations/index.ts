import { done, refuse, type Subject, signedIn } from '../engine/subject'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    visits: Visit[]
  }
  interface Person {
    /** Ids of the people whom this one has blocked. */
    blacklist?: number[]
    /** Those among them whom this one knows only as somebody anonymous. */
    unknownBlocked?: number[]
    /** Ids of those whom this one follows. */
    following?: number[]
  }
}

/** Somebody looked at a profile. */
export interface Visit {
  to: number
  fans_id: number
  create_timestamp: number
  /** 1 once the visited person has seen it. */
  status: 0 | 1
}

/** What people are to each other: whom they have blocked, and who has looked at them. */
export const relations: Subject = {
  paths: {
    'user/Blacklist/getList': signedIn(({ me, world }) =>
      done(
        (me.blacklist ?? []).map((id) => {
          const { headimg, nickname } = world.people[id]
          return me.unknownBlocked?.includes(id)
            ? { id, img: '', name: '匿名用户' }
            : { id, img: headimg, name: nickname }
        }),
      ),
    ),
    'user/Blacklist/create': signedIn(({ fields, me, world }) => {
      const id = Number(fields.blacklist_id)
      if (!world.people[id] || id === me.id) return refuse('对方不存在或已注销')
      const isKnown = !fields.is_anonymous || (me.blacklist?.includes(id) && !me.unknownBlocked?.includes(id))
      const without = (list: number[] = []) => list.filter((one) => one !== id)
      me.blacklist = Number(fields.status) ? [id, ...without(me.blacklist)] : without(me.blacklist)
      me.unknownBlocked = isKnown ? without(me.unknownBlocked) : [id, ...without(me.unknownBlocked)]
      return done()
    }),
    'user/Blacklist/delete': signedIn(({ fields, me }) => {
      me.blacklist = me.blacklist?.filter((id) => id !== Number(fields.id))
      return done({}, '移除成功')
    }),
    'user/UserFollow/create': signedIn(({ fields, me, world }) => {
      const id = Number(fields.fans_id)
      if (!world.people[id] || id === me.id) return refuse('对方不存在或已注销')
      const others = (me.following ?? []).filter((one) => one !== id)
      me.following = Number(fields.status) ? [id, ...others] : others
      return done()
    }),
  },
  tables: () => ({ visits: [] }),
}

export const hasBlocked = (person: Person, other: Person): boolean => Boolean(person.blacklist?.includes(other.id))

export const follows = (person: Person, other: Person): boolean => Boolean(person.following?.includes(other.id))

/** The latest first. */
export const visitsTo = (world: World, me: Person) =>
  world.visits.filter(({ to }) => to === me.id).sort((a, b) => b.create_timestamp - a.create_timestamp)

/** Who writes to a visitor has seen that they came. */
export function seeVisits(world: World, me: Person, visitor: Person) {
  for (const visit of world.visits) if (visit.to === me.id && visit.fans_id === visitor.id) visit.status = 1
}
