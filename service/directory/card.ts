import type { Person, World } from '../engine/world'
import { hoursOf } from '../levels/points'
import type { Provider } from '../listeners/listener'
import { statusOf } from '../listeners/rest'
import { isFirstCallFree, priceOf, sellsMinutes } from '../prices'

/** A listener as directories show them. */
export function toCard(world: World, person: Provider, me?: Person) {
  const { id, nickname, headimg, online_state, teacher_type, listener } = person
  return {
    id,
    name: nickname,
    picture: headimg,
    voice: listener.voice,
    identity: teacher_type,
    sock_online: online_state,
    is_new_teacher: listener.isNew,
    city: listener.city,
    skill_title: listener.titles.map((title) => ({ title })),
    tags: listener.subjects.map((name) => ({ name })),
    help: listener.helped,
    time: hoursOf(world, person),
    respone_rate: `${listener.response}%`,
    shop_id: listener.shop_id,
    shop_name: listener.shop_name,
    ident: listener.labels.map((name) => ({ name })),
    price: priceOf(person),
    isMinuteCall: sellsMinutes(person),
    isFirstOrderCall: isFirstCallFree(person, me),
    status_v2: statusOf(person),
    introduction: listener.introduction,
    problem: '',
  }
}
