import { watch } from 'vue'
import { CallRoom } from '@/common/callRecords'
import { globalData } from '@/common/globalData'
import { callPages } from '@/common/store/callPages'
import { createFrontLog } from '@/common/user/reports'
import { onPlay, stopPlay } from '@/common/user/sounds'
import { session } from '@/common/user/state'
import { whileSignedIn } from '@/common/user/whileSignedIn'
import { keepCall } from '@/features/calls/records'
import { askCall } from '@/features/calls/requests'
import { clearScreen } from '@/platform/messages'
import { guardPushes, pages, type Query } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { type CallVendor, callEngines } from '@/platform/vendors/callEngines'

const NETEASE_PAGES = /^pages\/module_utterance\/(call|videoCall)/

const ASK_MS = 5000

const isInCall = () => pages.isTop(...callPages)

/** A signal says only that somebody calls; the service is asked who it is. Each call is shown once. */
export async function showWaitingCall(vendor: CallVendor) {
  if (!session.token || !(await callEngines.isAvailable(vendor))) return
  if (!isInCall()) globalData.room_name_status = false
  if (globalData.room_name_status) return
  const reply = await whileSignedIn(askCall(vendor, 'getCall', {}, CallRoom))
  const room = reply?.data
  if (!room?.token || !room.channelName || isInCall() || globalData.room_name_status) return

  const isQiniu = vendor === 'qiniu'
  const seen = isQiniu ? 'isChannelName3' : 'isChannelName'
  if (storage.get(seen) === room.channelName) return
  session.info = keepCall(vendor, room, true)
  if (isQiniu) {
    createFrontLog('getQnCall', [room.channelName, session.is_app_reception])
    // The signal comes again until somebody answers: the page opens once the person has come back to the app.
    if (!session.is_app_reception && session.is_ios) return
    onPlay()
    if (!session.is_app_reception) return askAgain()
  } else globalData.channelName = room.channelName

  globalData.room_name_status = true
  storage.set(seen, room.channelName)
  const lift = vendor === 'netease' ? guardPushes((path) => NETEASE_PAGES.test(path)) : () => {}
  const bringQuestionsBack = clearScreen()
  const leaveScreen = () => {
    lift()
    bringQuestionsBack()
  }
  if (await pages.push(...pageOf(vendor, room))) return onceOutOfCall(leaveScreen)
  // It did not come: the next signal tries again.
  leaveScreen()
  storage.remove(seen)
  globalData.room_name_status = false
  if (isQiniu) stopPlay()
}

let asking: ReturnType<typeof setTimeout> | undefined

/** Rings without a page. The frame that ends it may be lost, so the service is asked whether the caller still waits. */
function askAgain() {
  clearTimeout(asking)
  const own = setTimeout(async () => {
    await showWaitingCall('qiniu')
    if (asking === own && !isInCall()) stopPlay()
  }, ASK_MS)
  asking = own
}

function pageOf(vendor: CallVendor, { type, myUid, channelName, callUser }: CallRoom): [`/${string}`, Query] {
  if (vendor === 'qiniu') {
    const query = { fid: session.userinfo.id, startID: callUser?.id, oid: callUser?.order_id, type: 1, isMaster: 2 }
    return ['/pages/module_utterance/roomQn', query]
  }
  const isVideo = type === 1
  const page = vendor === 'tencent' ? 'roomTx' : isVideo ? 'videoCall' : 'call'
  return [
    `/pages/module_utterance/${page}`,
    { toAccid: myUid, isVideo: isVideo ? 2 : 1, channelId: channelName, isMaster: 2 },
  ]
}

function onceOutOfCall(act: () => void) {
  const stop = watch(isInCall, (isStill) => {
    if (isStill) return
    stop()
    act()
  })
}
