import { nextId } from '../engine/lists'
import type { Person, World } from '../engine/world'
import type { Provider } from '../listeners/listener'
import { topics } from '../listeners/topics'

declare module '../engine/world' {
  interface Person {
    /** Fields that somebody has added, and how the service finds them. */
    ownFields?: OwnField[]
    /** The fields that they have chosen, with what they know best in each. Without it their subjects tell. */
    chosenFields?: Choice[]
  }
}

interface OwnField {
  id: number
  name: string
  /** 0 waits for its review, 1 accepted, 2 refused. */
  status: 0 | 1 | 2
}
interface Choice {
  id: number
  children: number[]
}

/** As the app sends and gets it. */
interface Field {
  id: number
  name: string
  icon: string
  parent_id: number
  sort: number
  is_system: 0 | 1
  status: number
  audit_id: number
  children: Field[]
}

const plain = { icon: '', parent_id: 0, sort: 0, is_system: 0, status: 1, audit_id: 0, children: [] } as const
const shared = topics.map(({ id, name, subjects }) => ({
  ...plain,
  id,
  name,
  icon: `/static/topic/${id}.png`,
  children: subjects.map((subject) => ({ ...plain, ...subject, parent_id: id, children: [] })),
}))

const MOST = 5
const FIRST_OWN_ID = 5001

/** What somebody can choose from. */
export const fieldsFor = ({ ownFields = [] }: Person): Field[] => [
  ...shared,
  ...ownFields.map(({ id, name, status }) => ({
    ...plain,
    id,
    name,
    icon: '/static/topic/9.png',
    is_system: 1 as const,
    status,
    audit_id: id,
    children: [],
  })),
]

/** In the order in which they were chosen. */
export function chosenFields(person: Person): Field[] {
  const choices = person.chosenFields ?? choicesOf(person.listener?.subjects ?? [])
  const offered = fieldsFor(person)
  return choices.flatMap(({ id, children }) => {
    const field = offered.find((one) => one.id === id)
    return field ? [{ ...field, children: pick(field.children, children) }] : []
  })
}

const pick = (fields: Field[], ids: number[]) => ids.flatMap((id) => fields.find((field) => field.id === id) ?? [])

function choicesOf(subjects: string[]) {
  const choices = new Map<number, number[]>()
  for (const subject of subjects) {
    const field = shared.find(({ name, children }) => name === subject || children.some(({ name }) => name === subject))
    if (!field) continue
    const child = field.children.find(({ name }) => name === subject)
    choices.set(field.id, [...(choices.get(field.id) ?? []), ...(child ? [child.id] : [])])
  }
  return [...choices].map(([id, children]) => ({ id, children }))
}

/** What the app sends: records with their children. Nothing when it breaks a rule. */
export function readChoice(person: Person, tags: unknown): Choice[] | undefined {
  if (!Array.isArray(tags) || !tags.length || tags.length > MOST) return
  const offered = fieldsFor(person)
  const choices: Choice[] = []
  for (const tag of tags) {
    const field = offered.find(({ id }) => id === Number(tag?.id))
    const ids = (Array.isArray(tag?.children) ? tag.children : []).map(({ id }: { id?: unknown }) => Number(id))
    if (!field || (field.is_system && field.status !== 1) || choices.some(({ id }) => id === field.id)) return
    if (ids.length > MOST || pick(field.children, ids).length !== ids.length) return
    choices.push({ id: field.id, children: ids })
  }
  return choices
}

/** Cards name the subjects, or the field where there are none. */
export function chooseFields(person: Person, choices: Choice[]) {
  person.chosenFields = choices
  const { listener } = person as Provider
  if (!listener) return
  listener.subjects = chosenFields(person).flatMap(({ name, children }) =>
    children.length ? children.map((child) => child.name) : [name],
  )
}

export function addOwnField(world: World, person: Person, name: string, status: OwnField['status']) {
  const taken = Object.values(world.people).flatMap(({ ownFields = [] }) => ownFields.map(({ id }) => id))
  const field = { id: nextId(taken, FIRST_OWN_ID), name, status }
  person.ownFields = [...(person.ownFields ?? []), field]
  return field
}
