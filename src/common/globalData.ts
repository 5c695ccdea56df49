/** A room at one of the call vendors, as the service describes it. */
interface CallRoom {
  token?: string
  channelName?: string
  myUid?: number | string
  order_duration?: number
  order_data?: unknown
  type?: number
  userinfo?: unknown
  callUser?: unknown
  url?: string
}

/** The call that is being shown, and what else lasts as long as this run. */
export const globalData = {
  roomInfo: {} as CallRoom,
  /** The Qiniu call. */
  roomCallInfo: {} as CallRoom,
  room_name: '',
  /** The channel of a Tencent or NetEase call. */
  channelName: '',
  /** An incoming call is being shown. */
  room_name_status: false,
  /** The service that keeps the app alive has been started. */
  is_JModule_flag: false,
  /** For the date picker of the profile. */
  $list: { birthday: '' },
}
