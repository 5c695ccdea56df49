import { type Shaped, shape } from '@/common/api/shape'

export const HotListener = shape({
  id: 'id',
  picture: 'text?',
  name: 'text',
  sock_online: 'number',
  /** Hours sold this month. */
  time: 'value',
  /** Evaluations received. */
  comment: 'value',
})
export type HotListener = Shaped<typeof HotListener>
