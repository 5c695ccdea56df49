import type { CallRecord } from './callRecords'

/** The call that is being shown, and what else lasts as long as this run. */
export const globalData = {
  /** The NetEase or Tencent call. */
  roomInfo: {} as CallRecord,
  /** The Qiniu call. */
  roomCallInfo: {} as CallRecord,
  room_name: '',
  /** The channel of the NetEase or Tencent call that came in last. */
  channelName: '',
  /** An incoming call is being shown. */
  room_name_status: false,
  /** The service that keeps the app alive has been started. */
  is_JModule_flag: false,
  /** For the date picker of the profile. */
  $list: { birthday: '' },
}
