import { type Shaped, shape } from '@/common/api/shape'
import type { Evaluation } from '@/features/evaluations/evaluation'
import { HelpPost } from '@/features/treeHole/post'

/** A person as a visitor of their page sees them. */
const person = {
  id: 'id',
  nickname: 'text',
  headimg: 'text',
  /** The public one. */
  number: 'text',
  sock_online: 'number',
  is_new_teacher: 'flag',
  /** 1 listener, 2 counsellor, 3 excellent listener, 4 supervisor. */
  identity: 'number',
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: 'number',
  /** An empty list for those who belong to none. */
  shop: { id: 'id', name: 'text' },
  skill_title: [{ title: 'text!' }],
  introduction: 'kept',
  /** Who may write to them. */
  verify: { isVerify: 'flag' },
} as const

export const User = shape({ ...person, follow: 'count', fans: 'count', visitors: 'count' })
export type User = Shaped<typeof User>

export const Listener = shape({
  ...person,
  /** Names them where somebody is asked to come online. */
  uid: 'id?',
  voice: 'text',
  /** Seconds. */
  voice_time: 'count',
  /** Their credentials. */
  ident: [{ name: 'text!' }],
  respone_rate: 'text',
  /** What they know best. */
  user_tag: [{ name: 'text!', icon: 'text', children: [{ name: 'text!' }] }],
  is_minute_open: 'flag',
  price: 'value',
  /** 0 offline, 1 free, 2 busy, 3 in a call, 4 serving. */
  status_v2: 'number',
  package: [{ id: 'id', title: 'text', price: 'value' }],
  teacher_integral_level: { name: 'text', icons: ['text!'] },
  area: 'text',
  age: 'count',
  position: 'text',
  /** Paths with commas between them. */
  user_addcertificatel: 'text',
  background_img: [{ src: 'text!' }],
  /** Takes orders at present. */
  is_orders: 'flag',
  advertise_tip: 'text',
})
export type Listener = Shaped<typeof Listener>

const Said = shape({
  id: 'id',
  uid: 'value',
  type: 'number',
  headimg: 'text',
  nickname: 'text',
  cacsi: 'number',
  is_option: 'count',
  is_pop: 'flag',
  reply_open: 'flag',
  create_time2: 'text',
  order_title: 'text',
  content: 'kept',
  comments: [{ name: 'text', content: 'kept' }],
})

/** How a listener has done so far. */
export const Figures = shape({
  help: 'value',
  /** Hours of experience. */
  new_time: 'value',
  repurchase_rate: 'value',
  /** How many have evaluated them, and how many were content. */
  allp: 'value',
  rate: 'value',
  evaluateList: [Said],
})
export type Figures = Shaped<typeof Figures>

const attitudes: Record<number, string> = { 1: '不满意', 2: '一般', 3: '满意' }

export const toEvaluation = ({ cacsi = 0, ...said }: Shaped<typeof Said>): Evaluation => ({
  ...said,
  name: said.nickname,
  img: said.headimg,
  time: said.create_time2,
  attitude: attitudes[cacsi] ?? '',
  buy: said.order_title,
})

export const Post = shape({ ...HelpPost, create_time: 'text' })
export type Post = Shaped<typeof Post>

/** What they have said to somebody's post. */
export const Answer = shape({
  help_id: 'id',
  conten: 'kept',
  /** 2 for a voice: `conten2` is its path then. */
  type2: 'number',
  conten2: 'kept',
})
export type Answer = Shaped<typeof Answer>

const badges: Record<number, string> = { 1: '倾听师', 2: '咨询师', 3: '优秀倾听师', 4: '督导师' }
export const badgeOf = ({ identity = 0 }: { identity?: number }) => badges[identity]
