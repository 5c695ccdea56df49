import { type Shaped, shape } from '@/common/api/shape'

const Plain = { id: 'id', name: 'text', parent_id: 'count', sort: 'count', is_system: 'count' } as const

/** What somebody is good at, in two levels. */
export const Field = shape({
  ...Plain,
  icon: 'text?',
  /** Of one's own field: 0 in review, 2 refused. */
  status: 'number',
  audit_id: 'id?',
  children: [Plain],
})
export type Field = Shaped<typeof Field>

/** Added by a listener. */
export const isOwn = ({ is_system }: Field) => is_system === 1
const IN_REVIEW = 0
const REFUSED = 2
export const isInReview = (field: Field) => isOwn(field) && field.status === IN_REVIEW
export const isRefused = (field: Field) => isOwn(field) && field.status === REFUSED
