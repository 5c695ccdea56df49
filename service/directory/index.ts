import { cut } from '../engine/lists'
import { done, type Subject } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { type Listener, listenersOf, type Provider } from '../listeners/listener'
import { statusOf } from '../listeners/rest'
import { idsOf, topicOf } from '../listeners/topics'
import { priceOf } from '../prices'
import { toCard } from './card'

const MANY_RETURNED = 400
const SHORT_REVIEW = 15

type Fields = Record<string, unknown>

export const directory: Subject = {
  paths: {
    'user/User/getV3TeacherList': ({ fields, me, world }) =>
      done(pageOf(world, listenersOf(world).filter(isWanted(fields)), fields, me)),
    'user/User/getV3SortTeacherList': ({ fields, me, world }) => {
      const found = listenersOf(world).filter(hasTag(fields.tag))
      const sort = sorts[Number(fields.id)]
      if (Number(fields.id) === 4) return done(pageOf(world, found.filter(isSupervisor), fields, me))
      return done(pageOf(world, sort ? found.sort((a, b) => sort(b.listener) - sort(a.listener)) : found, fields, me))
    },
    // Counsellors at low prices; what is filtered beyond the usual is not looked at.
    'user/User/getV4TeacherList': ({ fields, me, world }) => {
      const { start_price = 0, end_price } = (fields.price ?? {}) as { start_price?: unknown; end_price?: unknown }
      const found = listenersOf(world)
        .filter(isWanted({ ...fields, age: '', city: '' }))
        .filter((one) => priceOf(one) >= Number(start_price) && !(priceOf(one) > Number(end_price)))
      return done(pageOf(world, found, fields, me))
    },
    'user/User/getV4SortTeacherList': ({ fields, me, world }) => {
      const found = listenersOf(world).filter(hasTag(fields.tag))
      if (Number(fields.id) === 2) found.sort((a, b) => priceOf(a) - priceOf(b))
      return done(pageOf(world, found, fields, me))
    },
    'teacher/Teacher/weekTextServiceTeacherList': ({ world }) => done({ list: plansOf(world, 7) }),
    'teacher/Teacher/callPackageServiceTeacherList': ({ world }) => done({ list: plansOf(world, 6) }),
    // All of a store, or whoever can be talked to now.
    'user/User/getV3IndexTeacherList': ({ fields, me, world }) => {
      const store = Number(fields.shop_id)
      const found = listenersOf(world).filter((one) => (store ? one.listener.shop_id === store : statusOf(one) === 1))
      return done(cut(found, { limit: fields.limit }).map((person) => toCard(world, person, me)))
    },
    'order/Evaluate/reviewBroadcast': ({ world }) => {
      const list = listenersOf(world).flatMap(({ id, nickname, listener }) => {
        const review = listener.reviews.find(({ length }) => length <= SHORT_REVIEW)
        return review ? [{ id, content: `“${review}” 给${nickname}老师` }] : []
      })
      return done({ open: true, list: list.slice(0, 10) })
    },
  },
}

/** Those who sell by the week; the chat opens its prices at that kind. */
const plansOf = (world: World, services_type_select: number) =>
  listenersOf(world)
    .filter(({ listener }) => listener.hasPackages)
    .slice(0, 20)
    .map(({ id, nickname, headimg, online_state, listener }) => ({
      id,
      picture: headimg,
      voice: listener.voice,
      sock_online: online_state,
      name: nickname,
      benefit_text: '首次购买立减10元',
      respone_rate: `${listener.response}%`,
      evaluate_rate: `${listener.rate}%`,
      help: listener.helped,
      tags: listener.subjects.map((name) => ({ name })),
      services_type_select,
    }))

const sorts: Record<number, (listener: Listener) => number> = {
  1: ({ rate }) => rate,
  2: ({ helped }) => helped,
  3: ({ returned }) => returned,
}
const isSupervisor = ({ teacher_type }: Person) => teacher_type === 4

/** Directories count their pages from 0. */
const pageOf = (world: World, found: Provider[], { page }: Fields, me: Person | undefined) =>
  cut(found, { page: (Number(page) || 0) + 1 }).map((person) => toCard(world, person, me))

function isWanted(fields: Fields) {
  const isIn = (value: unknown, all = '不限') => Boolean(value) && value !== all
  const { label, sex, age, familyl, other, service_type, confide } = fields
  const tests: ((person: Provider) => boolean)[] = [hasTag(fields.tag)]
  if (isIn(label, '全部')) tests.push(({ listener }) => listener.subjects.some((subject) => topicOf(subject) === label))
  if (isIn(sex)) tests.push(({ listener }) => listener.sex === Number(sex))
  if (isIn(age)) tests.push(({ listener }) => isOfAge(listener.age, String(age)))
  if (isIn(familyl)) tests.push(({ listener }) => listener.family === familyl)
  if (isIn(service_type)) tests.push(({ listener }) => listener.ways.includes(ways[Number(service_type)]))
  if (isIn(confide)) tests.push(({ identity_id }) => (identity_id === 2) === (confide === '心理咨询'))
  if (other === '现在有空') tests.push(({ listener }) => listener.status === 1)
  if (other === '回头客多') tests.push(({ listener }) => listener.returned >= MANY_RETURNED)
  if (other === '优惠套餐') tests.push(({ listener }) => listener.hasPackages)
  return (person: Provider) => tests.every((test) => test(person))
}

const ways: Record<number, Listener['ways'][number]> = { 1: 'text', 2: 'voice', 3: 'video' }

/** Ids of topics and subjects, joined by commas. A number comes from a quick chip, whose topic stands in `label`. */
function hasTag(tag: unknown) {
  const wanted = typeof tag === 'string' ? tag.split(',').filter(Boolean).map(Number) : []
  return ({ listener }: Provider) =>
    !wanted.length || listener.subjects.some((subject) => idsOf(subject).some((id) => id && wanted.includes(id)))
}

/** Bands such as "27岁以下" and "27-38岁". */
function isOfAge(age: number, band: string) {
  const [from, to] = band.includes('以下')
    ? [0, Number.parseInt(band, 10)]
    : band.split('-').map((text) => Number.parseInt(text, 10))
  return age >= from && age < to
}
