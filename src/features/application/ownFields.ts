import type { Field } from '@/features/fields/field'

/** A field that somebody names while they apply. The service hears of it with the application. */
export interface OwnField {
  id: number
  name: string
}

export const ownField = ({ id, name }: OwnField): Field => ({
  id,
  name,
  icon: '/static/topic/9.png',
  is_system: 1,
  parent_id: 0,
  sort: 0,
  children: [],
})

/** Far above the ids of the service's own fields, which may have grown in number when a draft is opened again. */
const FIRST_ID = 1_000_000

/** A number that no field has. */
export const nextId = (fields: Field[]) => Math.max(FIRST_ID - 1, ...fields.map(({ id }) => id)) + 1

/**
 * What was sent before, and which own fields it brings along. The service may not offer these, or may have given their
 * number to another field since.
 */
export function joinOwn(sent: Field[], offered: Field[]) {
  const ownFields: OwnField[] = []
  const tags = sent.map((tag) => {
    const known = offered.find(({ name, id }) => (tag.is_system ? name === tag.name : id === tag.id))
    if (known || !tag.is_system) return known ? { ...tag, id: known.id } : tag
    const own = { id: nextId([...offered, ...ownFields.map(ownField)]), name: tag.name }
    ownFields.push(own)
    return { ...tag, id: own.id }
  })
  return { tags, ownFields }
}
