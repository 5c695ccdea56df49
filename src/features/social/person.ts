import { type Shaped, shape } from '@/common/api/shape'
import { pages } from '@/platform/pages/stack'

/** Somebody in a list of people. */
export const ListedPerson = shape({
  id: 'id',
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: 'number',
  img: 'text?',
  name: 'text',
  sock_online: 'number',
  /** A visitor whom the person follows already. */
  grey: 'flag',
})
export type ListedPerson = Shaped<typeof ListedPerson>

export const openPerson = ({ id, identity_id = 0 }: ListedPerson) =>
  pages.push('pages/module_my/personal', { id, auth: identity_id })
