import type { CallRecord, CallRoom } from '@/common/callRecords'
import { globalData } from '@/common/globalData'
import { storage } from '@/platform/storage'
import type { CallVendor } from '@/platform/vendors/callEngines'

/** From now on this is the call of the moment: to be kept before its page opens. */
export function keepCall(vendor: CallVendor, room: CallRoom, isIncoming = false): CallRecord {
  const record = { ...room, userinfo: room.callUser, isIncoming }
  if (vendor === 'qiniu') {
    globalData.roomCallInfo = record
    globalData.room_name = room.channelName
  } else {
    const { token: _, ...known } = record
    globalData.roomInfo = record
    storage.set('roomInfo', known)
  }
  return record
}

export const currentCall = (vendor: CallVendor) => (vendor === 'qiniu' ? globalData.roomCallInfo : globalData.roomInfo)
