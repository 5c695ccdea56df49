import { type Shaped, shape } from '@/common/api/shape'

/** The signed-in person as the service sends them. */
export const UserInfo = shape({
  id: 'id',
  uid: 'id?',
  nickname: 'text',
  headimg: 'text',
  /** Another copy of it, for whoever has no first one. */
  headimg_hc: 'text?',
  number: 'text?',
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: 'number',
  /** 3 excellent listener, 4 supervisor. */
  teacher_type: 'number',
  online_state: 'number',
  /** 1 when a phone number is bound. */
  is_phone: 'number',
  /** 1 when they have paid before. */
  is_paid: 'number',
  phone: 'text?',
  /** The same as it may be shown: 138****0015. */
  phoned: 'text?',
  pay_openid: 'text?',
  reg_time: 'value',
  /** The store that a listener belongs to; an empty list when there is none. */
  shop: 'raw',
  /** The service does not promote them. */
  is_risk: 'flag',
})
export type UserInfo = Shaped<typeof UserInfo>

/** What lets a person in. */
export const Login = shape({
  token: 'text',
  /** Some ways in tell the id as `uid`. */
  user: { ...UserInfo, id: 'id?' },
  /** For payments inside WeChat. */
  openid: 'text?',
})
export type Login = Shaped<typeof Login>
/** A log-in that has succeeded. */
export type Session = Login & { user: NonNullable<Login['user']> }

/** The person whose chat is open; `userid` 0 when there is none. */
export interface Partner {
  userid: number
  username: string
  userpic: string
}

export const nobody = (): Partner => ({ userid: 0, username: '', userpic: '' })
