import { type Shaped, shape } from '@/common/api/shape'

/** A place in a town where listeners work. */
export const Store = shape({
  id: 'id',
  name: 'text',
  cover: 'text?',
  logo: 'text?',
  introduction_capture: 'text?',
  address: 'text?',
})
export type Store = Shaped<typeof Store>
