import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface World {
    visits: Visit[]
  }
  interface Person {
    /** Ids of the people whom this one has blocked. */
    blacklist?: number[]
    /** Ids of those whom this one follows. */
    following?: number[]
  }
}

/** Somebody looked at a profile. */
interface Visit {
  to: number
  fans_id: number
  create_timestamp: number
  /** 1 once the visited person has seen it. */
  status: 0 | 1
}

const PAGE_LENGTH = 20

/** What people are to each other: whom they have blocked, and who has looked at them. */
export const relations: Subject = {
  paths: {
    'user/Blacklist/getList': signedIn(({ me, world }) =>
      done((me.blacklist ?? []).map((id) => ({ id, img: world.people[id].headimg, name: world.people[id].nickname }))),
    ),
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
    'mes/Message/getVisitors': signedIn(({ fields, me, world }) => {
      const length = Math.min(Number(fields.limit) || PAGE_LENGTH, 100)
      const start = (Math.max(1, Number(fields.page) || 1) - 1) * length
      const visits = visitsTo(world, me)
      const list = visits.slice(start, start + length).map((visit, at) => {
        const { nickname, headimg, online_state } = world.people[visit.fans_id]
        const hasMore = at === 0 && visits.length > start + length
        return { ...visit, name: nickname, img: headimg, sock_online: online_state, sunlastshow: hasMore }
      })
      return done({ list, msg_sun: visits.slice(start + length).filter(({ status }) => !status).length })
    }),
  },
  tables: () => ({ visits: [] }),
  cast({ visits }) {
    const daysAgo = (days: number) => nowInSeconds() - days * DAY_S
    visits.push(
      { to: 27, fans_id: 1004, create_timestamp: daysAgo(2), status: 1 },
      { to: 27, fans_id: 1007, create_timestamp: daysAgo(3), status: 1 },
      { to: 15, fans_id: 2014, create_timestamp: daysAgo(4), status: 1 },
    )
  },
}

export const hasBlocked = (person: Person, other: Person): boolean => Boolean(person.blacklist?.includes(other.id))

export const follows = (person: Person, other: Person): boolean => Boolean(person.following?.includes(other.id))

/** The latest first. */
export const visitsTo = (world: World, me: Person) =>
  world.visits.filter(({ to }) => to === me.id).sort((a, b) => b.create_timestamp - a.create_timestamp)
