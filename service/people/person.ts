import { DAY_S, nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'

declare module '../engine/world' {
  interface Person {
    nickname: string
    headimg: string
    phone: string
    password: string
    /** 0 user, 1 listener, 2 counsellor. */
    identity_id: 0 | 1 | 2
    /** 3 excellent listener, 4 supervisor. */
    teacher_type: number
    online_state: 0 | 1
    coins: number
    /** Has paid for something before. */
    has_paid: boolean
    /** Seconds since 1970. */
    reg_time: number
    birthday: string
    is_blocked?: boolean
    /** What a user is looking for help with. */
    problems?: string[]
    question?: string
  }
}

/** What must be told of a person; the rest is filled in. */
export type Known = Partial<Person> & Pick<Person, 'id' | 'nickname'>

export function addPerson(world: World, person: Known): Person {
  world.people[person.id] = {
    headimg: `/uploads/head/${person.id}.png`,
    phone: '',
    password: '',
    identity_id: 0,
    teacher_type: 0,
    online_state: 1,
    coins: 0,
    has_paid: false,
    reg_time: nowInSeconds() - 365 * DAY_S,
    birthday: '1995年06月18日',
    ...person,
  }
  return world.people[person.id]
}

export const findByPhone = (world: World, phone: unknown): Person | undefined =>
  Object.values(world.people).find((person) => person.phone && person.phone === phone)

/** By which people find each other. */
export const numberOf = ({ id }: Pick<Person, 'id'>) => String(800_000 + id)

/** A person as the log-ins and the app's own record show them. */
export function asUser(person: Person) {
  const { id, nickname, headimg, identity_id, teacher_type, online_state, phone, reg_time } = person
  return {
    id,
    uid: id,
    nickname,
    headimg,
    number: numberOf(person),
    identity_id,
    teacher_type,
    // Their own page is about taking orders, not about being there.
    online_state: person.listener ? Math.min(person.listener.status, 2) : online_state,
    is_phone: phone ? 1 : 0,
    phone,
    pay_openid: '',
    shop: person.listener?.shop_id ? { id: person.listener.shop_id, name: person.listener.shop_name } : [],
    is_risk: 0,
    is_paid: person.has_paid ? 1 : 0,
    reg_time,
  }
}
