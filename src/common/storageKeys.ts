import type { UserInfo } from './user/types'

/** Every key of the phone's store and the type of its value. */
export interface StorageKeys {
  // The session
  token: string
  userinfo: UserInfo | ''
  set_uid: number | ''
  client_id: string
  user_reg_time: string | number
  user_identity_id: number | ''
  firstlogin: number
  /** Drafts, each key followed by the conversation's id. */
  [draft: `chatInput${string}`]: string | number

  /** How many requests a tab page left unanswered when it hid. */
  [requestQueue: `requestQueue_${string}`]: number

  // The install
  Xuid: number
  widgetInfoversion: string
  widgetInUrl: string
  clientInfo: string
  windowstatusBarHeight: number
  windowWidth: number
  windowHeight: number
}
