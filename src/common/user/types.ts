/** The signed-in person as the service sends them. */
export interface UserInfo {
  id: number
  uid?: number
  nickname: string
  headimg: string
  number?: string
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: number
  /** 3 excellent listener, 4 supervisor. */
  teacher_type?: number
  online_state?: number
  /** 1 when a phone number is bound. */
  is_phone: number
  phone?: string
  pay_openid?: string
  reg_time?: number | string
}

/** The person whose chat is open; `userid` 0 when there is none. */
export interface Partner {
  userid: number
  username: string
  userpic: string
}

export const nobody = (): Partner => ({ userid: 0, username: '', userpic: '' })
