import type { Person, World } from '../engine/world'
import { addOwnField, chooseFields, fieldsFor } from '../fields/field'
import { becomeListener, type Listener } from '../listeners/listener'
import { stockFor } from '../prices/goods'
import { type Papers, showPapers } from '../profile/changes'
import type { Application } from './application'

const FIRST_PRICE = 1

/** From now on they stand in the directory, with what they have told. */
export function accept(world: World, person: Person, { identity, record, tags, skill_title }: Application) {
  const text = (name: string) => String(record[name] ?? '')
  const birthday = text('birthday')
  const introduction = text('introduction')
  Object.assign(person, { identity_id: identity, headimg: text('headimg'), birthday })
  person.about = {
    ...person.about,
    sex: Number(record.sex) === 2 ? 2 : 1,
    introduction,
    city: text('province'),
    area: text('address'),
    familysituation: text('city'),
    position: text('education'),
    education_img: text('education_img'),
  }
  becomeListener(world, person, {
    sex: person.about.sex ?? 1,
    age: new Date().getFullYear() - Number.parseInt(birthday, 10),
    family: text('city').replace('已婚有孩', '有孩已婚') as Listener['family'],
    city: text('address'),
    titles: skill_title.length ? skill_title.map(({ title }) => title) : ['倾听师认证'],
    subjects: [],
    introduction,
    price: person.listener?.price ?? FIRST_PRICE,
  })
  stockFor(world, person)
  if (skill_title.length) showPapers(person, papersIn(record, skill_title))

  // Whatever they have named themselves has been looked at with the rest.
  const choices = tags.map(({ id, name, is_system, children = [] }) => ({
    id: is_system
      ? (fieldsFor(person).find((field) => field.name === name) ?? addOwnField(world, person, name, 1)).id
      : id,
    children: children.map((child) => child.id),
  }))
  chooseFields(person, choices)
}

const papersIn = (record: Application['record'], skill_title: Application['skill_title']): Papers => ({
  skill_title,
  certificate: record.certificate as Papers['certificate'],
  certificate_source: record.certificate_source as Papers['certificate'],
  certificate_time: '',
  work: 0,
})
