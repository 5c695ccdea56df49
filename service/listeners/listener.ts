import { nowInSeconds } from '../engine/time'
import type { Person, World } from '../engine/world'
import { addPerson } from '../people/person'
import { nameOfStore } from './stores'
import type { Concern } from './topics'

declare module '../engine/world' {
  interface Person {
    /** Only listeners have one. */
    listener?: Listener
  }
}

export interface Listener {
  /** Place in the directory. */
  rank: number
  /** Until then, in seconds since 1970, they have paid to stand before the others. */
  first_until?: number
  /** 1 man, 2 woman. */
  sex: 1 | 2
  age: number
  family: '单身' | '有对象' | '已婚' | '有孩已婚' | '离异' | '离异有孩'
  city: string
  titles: string[]
  /** Names of what they listen to, the dearest first. */
  subjects: string[]
  introduction: string
  /** Yuan for a minute or, where no minutes are sold, for the smallest service. */
  price: number
  isMinuteCall: boolean
  /** 0 resting, 1 available, 2 busy, 3 in a call, 4 in service. */
  status: 0 | 1 | 2 | 3 | 4
  ways: ('text' | 'voice' | 'video')[]
  helped: number
  hours: number
  /** Good reviews, in per cent. */
  rate: number
  /** People who came back. */
  returned: number
  /** Answered within minutes, in per cent. */
  response: number
  labels: string[]
  reviews: string[]
  hasPackages: boolean
  isFirstCallFree: boolean
  isNew: boolean
  /** Takes no orders at present. */
  isOnLeave?: boolean
  voice: string
  shop_id: number
  shop_name: string
}

type Told = 'sex' | 'age' | 'family' | 'city' | 'titles' | 'subjects' | 'introduction' | 'price' | 'labels' | 'reviews'
export type Entry = { id: number; nickname: string; identity_id?: 2; teacher_type?: 3 | 4; isOffline?: true } & Pick<
  Listener,
  Told
> &
  Partial<Omit<Listener, 'rank' | 'shop_name'>> & { subjects: Concern[] }

export type Provider = Person & { listener: Listener }

/** In the directory's own order, which stays while somebody pages through it. */
export const listenersOf = (world: World) =>
  Object.values(world.people)
    .filter((person): person is Provider => Boolean(person.listener) && !person.is_blocked)
    .sort((a, b) => Number(isFirst(b)) - Number(isFirst(a)) || a.listener.rank - b.listener.rank)

const isFirst = ({ listener: { first_until = 0 } }: Provider) => first_until > nowInSeconds()

export function addListener(world: World, entry: Entry, rank: number) {
  const { id, nickname, identity_id = 1, teacher_type = 0, isOffline, ...listener } = entry
  addPerson(world, {
    id,
    nickname,
    identity_id,
    teacher_type,
    headimg: `/uploads/head/${listener.sex === 1 ? 'man' : 'woman'}-${id}.png`,
    online_state: isOffline ? 0 : 1,
    phone: phones[id] ?? '',
    listener: { ...usual, ...listener, rank, shop_name: nameOfStore(listener.shop_id ?? 0) },
  })
}

const phones: Record<number, string> = {
  27: '13800000027',
  28: '13800000028',
  29: '13800000029',
  30: '13800000030',
  32: '13800000032',
  2001: '13800002001',
  2002: '13800002002',
}

/** Whoever was a user until now comes last in the directory. */
export function becomeListener(
  world: World,
  person: Person,
  told: Pick<Listener, Exclude<Told, 'labels' | 'reviews'>>,
) {
  const last = Math.max(...listenersOf(world).map(({ listener }) => listener.rank))
  const rank = person.listener?.rank ?? last + 1
  person.listener = { ...usual, labels: [], reviews: [], isNew: true, ...person.listener, ...told, rank }
}

/** What most listeners have in common. */
const usual = {
  isMinuteCall: true,
  status: 1,
  ways: ['text', 'voice'],
  helped: 0,
  hours: 0,
  rate: 100,
  returned: 0,
  response: 95,
  hasPackages: false,
  isFirstCallFree: false,
  isNew: false,
  voice: '',
  shop_id: 0,
  shop_name: '',
} satisfies Partial<Listener>
