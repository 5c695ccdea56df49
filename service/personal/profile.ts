import type { Person, World } from '../engine/world'
import { chosenFields } from '../fields/field'
import { hoursOf, levelOf } from '../levels/points'
import type { Provider } from '../listeners/listener'
import { statusOf } from '../listeners/rest'
import { asQuote, evaluationsOf } from '../orders/evaluations'
import { numberOf } from '../people/person'
import { priceOf, sellsMinutes } from '../prices'
import { goodsOf } from '../prices/goods'
import { countAround } from '../relations'
import { voiceSeconds } from '../voices'

declare module '../engine/world' {
  interface Person {
    /** Large pictures at the top of a listener's page. */
    photos?: string[]
    certificates?: string[]
    /** Has broken the rules, and can neither be written to nor called. */
    isSuspended?: boolean
  }
}

const SHOWN_EVALUATIONS = 3

const isTalkative = (person: Person, me: Person | undefined) => ({ isVerify: me?.id !== person.id })

const standingOf = (listener: Person['listener']) => ({
  shop: listener?.shop_id ? { id: listener.shop_id, name: listener.shop_name } : [],
  skill_title: listener?.titles.map((title) => ({ title })) ?? [],
})

export function asUserPage(world: World, person: Person, me: Person | undefined) {
  const { id, nickname, headimg, online_state, identity_id, listener, about } = person
  return {
    id,
    nickname,
    headimg,
    number: numberOf(person),
    sock_online: online_state,
    identity: identityOf(person),
    identity_id,
    is_new_teacher: listener?.isNew ? 1 : 0,
    ...standingOf(listener),
    introduction: listener?.introduction ?? about?.introduction ?? '',
    ...countAround(world, person),
    verify: isTalkative(person, me),
  }
}

/** 1 listener, 2 counsellor, 3 excellent listener, 4 supervisor. */
const identityOf = ({ identity_id, teacher_type }: Person) => (teacher_type >= 3 ? teacher_type : identity_id)

export function asListener(world: World, person: Provider, me: Person | undefined) {
  const { id, nickname, headimg, online_state, identity_id, listener, photos = [], certificates = [] } = person
  const level = levelOf(world, person)
  return {
    id,
    uid: id,
    nickname,
    headimg,
    voice: listener.voice,
    voice_time: voiceSeconds(person),
    is_new_teacher: listener.isNew ? 1 : 0,
    sock_online: online_state,
    identity: identityOf(person),
    identity_id,
    ...standingOf(listener),
    ident: listener.labels.map((name) => ({ name })),
    respone_rate: `${listener.response}%`,
    user_tag: chosenFields(person),
    is_minute_open: sellsMinutes(person) ? 1 : 0,
    price: priceOf(person),
    status_v2: statusOf(person),
    package: goodsOf(world, person)
      .filter(({ least }) => least)
      .map(({ id, name, price }) => ({ id, title: name, price })),
    teacher_integral_level: { name: level?.name ?? '', icons: level?.icons ?? [] },
    number: numberOf(person),
    area: listener.city,
    age: listener.age,
    position: listener.titles.at(-1),
    introduction: listener.introduction,
    user_addcertificatel: certificates.join(','),
    background_img: photos.map((src) => ({ src })),
    verify: isTalkative(person, me),
    is_orders: listener.isOnLeave ? 0 : 1,
    advertise_tip: id === 27 ? '凌晨也接电话' : '',
  }
}

export function figuresOf(world: World, person: Provider, me: Person | undefined) {
  const { helped, returned, rate } = person.listener
  const all = evaluationsOf(world, person.id)
  return {
    help: helped,
    new_time: hoursOf(world, person),
    repurchase_rate: helped ? `${Math.round((returned / helped) * 100)}%` : '0%',
    rate: `${rate}%`,
    allp: all.length,
    evaluateList: all.slice(0, SHOWN_EVALUATIONS).map((one) => asQuote(world, one, me)),
  }
}
