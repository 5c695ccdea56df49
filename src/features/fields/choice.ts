import type { Field } from './field'

/** The chosen fields and in each what is chosen within it, in the order of choosing: cards show the first ones. */
export type Choice = { id: number; children: number[] }[]

const MOST = 5

/** Either the next choice or why there is none. */
type Next = { choice: Choice } | { complaint: string }

export function toggleField(choice: Choice, id: number): Next {
  const others = choice.filter((field) => field.id !== id)
  if (others.length < choice.length) return { choice: others }
  if (choice.length >= MOST) return { complaint: ' 最多选择5个一级擅长领域' }
  return { choice: [...choice, { id, children: [] }] }
}

/** Chooses something within a field, or takes it back. Choosing chooses the field, too, which then stays. */
export function toggleChild(choice: Choice, fieldId: number, id: number): Next {
  const field = choice.find((one) => one.id === fieldId)
  if (!field && choice.length >= MOST) return { complaint: '最多选择5个一级擅长领域' }
  const { children } = field ?? { children: [] }
  const others = children.filter((child) => child !== id)
  const isNew = others.length === children.length
  if (isNew && children.length >= MOST) return { complaint: ' 每个一级擅长领域最多选择5个' }
  const changed = { id: fieldId, children: isNew ? [...children, id] : others }
  return { choice: field ? choice.map((one) => (one === field ? changed : one)) : [...choice, changed] }
}

export const countChildren = (choice: Choice) => choice.reduce((sum, { children }) => sum + children.length, 0)

/** What the service keeps, as if it were chosen anew: no more than may be, and nothing that is not offered. */
export function readChoice(kept: Field[], offered: Field[]): Choice {
  const choice = kept.flatMap(({ id, children = [] }) => {
    const field = offered.find((one) => one.id === id)
    if (!field) return []
    const offeredIds = field.children?.map((child) => child.id) ?? []
    const chosenIds = children.map((child) => child.id).filter((child) => offeredIds.includes(child))
    return [{ id, children: chosenIds.slice(0, MOST) }]
  })
  return choice.slice(0, MOST)
}

/** As the service takes it. What is not offered any more is left out. */
export function tagsOf(choice: Choice, offered: Field[]) {
  return choice.flatMap(({ id, children }, place) => {
    const field = offered.find((one) => one.id === id)
    if (!field) return []
    const chosen = children.flatMap((child) => field.children?.find((one) => one.id === child) ?? [])
    return [{ ...asTag(field, place), children: chosen.map(asTag) }]
  })
}

const asTag = ({ id, name, parent_id, sort, is_system }: Omit<Field, 'children'>, place: number) => ({
  id,
  name,
  parent_id,
  sort: sort || place + 1,
  is_system,
})

/** Whether the same is chosen, in whatever order. A field counts for itself only while nothing within it is chosen. */
export function isSameChoice(one: Choice, other: Choice) {
  const idsOf = (choice: Choice) =>
    choice
      .flatMap(({ id, children }) => (children.length ? children : [id]))
      .sort()
      .join()
  return idsOf(one) === idsOf(other)
}
