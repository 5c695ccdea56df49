import { type Shaped, shape } from '@/common/api/shape'

/** What somebody says of a listener. A page that is sent other names turns them into these. */
export const Evaluation = shape({
  id: 'id',
  /** Whose it is. */
  uid: 'value',
  /** 2 when nobody is to know who wrote it. */
  type: 'number',
  name: 'text',
  img: 'text',
  time: 'text',
  /** How content they are, in a word. */
  attitude: 'text',
  /** What they had bought. */
  buy: 'text',
  content: 'kept',
  /** 1 when the listener has featured it. */
  is_option: 'count',
  /** The viewer may act on it, and may still reply. */
  is_pop: 'flag',
  reply_open: 'flag',
  comments: [{ name: 'text', content: 'kept' }],
})
export type Evaluation = Shaped<typeof Evaluation>

export const isAnonymous = ({ type }: Evaluation) => type === 2
