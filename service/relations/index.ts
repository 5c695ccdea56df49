import { enlist } from '../engine/lists'
import { done, refuse, type Subject, signedIn } from '../engine/subject'
import { keepText } from '../engine/text'
import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { findPerson } from './unknown'

declare module '../engine/world' {
  interface World {
    visits: Visit[]
  }
  interface Person {
    /** Whom this one has blocked, by the ids that they were shown: of somebody anonymous that is not the person's own. */
    blacklist?: number[]
    /** Ids of those whom this one follows. */
    following?: number[]
    /** Ids of users whom this listener keeps as possible customers. */
    customers?: number[]
    /** Ids of listeners of whom this one wants to hear as soon as they take orders. */
    awaited?: number[]
    /** What this one calls others, by their ids. */
    notes?: Record<number, Note>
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

/** A name that only its author sees, and what is worth remembering. */
export interface Note {
  title: string
  depict: string
}

const AWAIT = '可接单提醒'

/** What people are to each other: whom they have blocked, what they call them, and who has looked at them. */
export const relations: Subject = {
  paths: {
    'user/Blacklist/getList': signedIn(({ me, world }) =>
      done(
        (me.blacklist ?? []).map((id) => ({
          id,
          img: world.people[id]?.headimg ?? '',
          name: world.people[id]?.nickname ?? '匿名用户',
        })),
      ),
    ),
    'user/Blacklist/create': signedIn(({ fields, me, world }) => {
      const id = findPerson(world, fields.blacklist_id)?.id
      if (!id || id === me.id) return refuse('对方不存在或已注销')
      me.blacklist = enlist(me.blacklist, Number(fields.blacklist_id), Number(fields.status))
      return done()
    }),
    'user/Blacklist/delete': signedIn(({ fields, me }) => {
      me.blacklist = enlist(me.blacklist, Number(fields.id), false)
      return done({}, '移除成功')
    }),
    'user/UserFollow/create': signedIn(({ fields, me, world }) => {
      const id = Number(fields.fans_id)
      if (!world.people[id] || id === me.id) return refuse('对方不存在或已注销')
      me.following = enlist(me.following, id, Number(fields.status))
      return done()
    }),
    'user/PotentialCustomers/create': signedIn(({ fields, me, world }) => {
      const id = Number(fields.id)
      if (!me.identity_id) return refuse('只有倾听师可以添加潜在客户')
      if (!world.people[id] || id === me.id) return refuse('对方不存在或已注销')
      me.customers = enlist(me.customers, id, Number(fields.status))
      return done({}, Number(fields.status) ? '加入成功' : '取消成功')
    }),
    'im/Chat/getCustomer': signedIn(({ fields, me }) =>
      done({ status: Number(me.customers?.includes(Number(fields.fid)) ?? false) }),
    ),
    'im/Chat/receiveOrder': signedIn(({ fields, me, world }) => {
      const id = Number(fields.fid)
      if (!world.people[id]?.listener) return refuse('对方不是倾听师')
      const isWanted = fields.massText === AWAIT
      me.awaited = enlist(me.awaited, id, isWanted)
      return done({ msg: isWanted ? '设置成功，对方可接单时会提醒您' : '已取消提醒' })
    }),
    'im/Chat/noteList': signedIn(({ fields, me }) => done(noteOn(me, { id: Number(fields.fid) }))),
    'user/UserNote/create': signedIn(({ fields, me, world }) => {
      const id = Number(fields.fid)
      if (!world.people[id] || id === me.id) return refuse('对方不存在或已注销')
      const note = { title: keepText(fields.title), depict: keepText(fields.depict) }
      me.notes = { ...me.notes, [id]: note }
      return done({}, '保存成功')
    }),
  },
  tables: () => ({ visits: [], unknown: {} }),
}

/**
 * By name. Whom they have blocked without one reaches them as before: people would find out who it is by whose messages
 * no longer arrive.
 */
export const hasBlocked = (person: Person, other: Pick<Person, 'id'>): boolean =>
  Boolean(person.blacklist?.includes(other.id))

export const follows = (person: Person, other: Person): boolean => Boolean(person.following?.includes(other.id))

export const isCustomer = (person: Person, other: Person): boolean => Boolean(person.customers?.includes(other.id))

export const awaits = (person: Person, other: Person): boolean => Boolean(person.awaited?.includes(other.id))

/** Empty when there is none. */
export const noteOn = (person: Person, other: Pick<Person, 'id'>): Note =>
  person.notes?.[other.id] ?? { title: '', depict: '' }

export const fansOf = ({ people }: World, person: Person) => Object.values(people).filter((one) => follows(one, person))

/** What stands above the lists of people around somebody. */
export const countAround = (world: World, person: Person) => ({
  follow: person.following?.length ?? 0,
  fans: fansOf(world, person).length,
  visitors: visitsTo(world, person).length,
})

/** The latest first. */
export const visitsTo = (world: World, me: Person) =>
  world.visits.filter(({ to }) => to === me.id).sort((a, b) => b.create_timestamp - a.create_timestamp)

/** Whoever comes again stands first again. */
export function addVisit(world: World, to: Person, visitor: Person) {
  world.visits = world.visits.filter((visit) => visit.to !== to.id || visit.fans_id !== visitor.id)
  world.visits.push({ to: to.id, fans_id: visitor.id, create_timestamp: nowInSeconds(), status: 0 })
}

/** Who writes to a visitor has seen that they came. */
export function seeVisits(world: World, me: Person, visitor: Person) {
  for (const visit of world.visits) if (visit.to === me.id && visit.fans_id === visitor.id) visit.status = 1
}
