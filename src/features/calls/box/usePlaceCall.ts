import { tellFailure } from '@/common/api/success'
import { CallRoom } from '@/common/callRecords'
import { checkCallAuth, checkCallAuth2, gotoAppPermissionSetting, offerSettings } from '@/common/tools/permissions'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { keepCall } from '@/features/calls/records'
import { askCall, tellEnd } from '@/features/calls/requests'
import { events } from '@/platform/events'
import { dismissDialog, showLoading, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { interceptBack, pages, type Query } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { type CallVendor, callEngines } from '@/platform/vendors/callEngines'

export interface Wish {
  vendor: CallVendor
  isVideo?: boolean
  partner: number
  mark_id: string | number
  /** Makes sure that the call is paid for. Nothing when it is not: then nobody is called. */
  findOrder?(): Promise<string | undefined>
  /** The line has given no call. */
  failed?(): unknown
}

const BUSY = 406
const OFFLINE = 408

/**
 * Calls somebody: from the tap to the call's own page. `close` ends whatever stands open for it. If the caller
 * goes back meanwhile, the call is cancelled.
 */
export function usePlaceCall(close: () => void) {
  const page = usePage()
  const scope = usePageScope()
  /** One look at the own connection is enough until somebody has been reached. */
  let hasCheckedConnection = false

  /** True once the call's page stands; otherwise the person has been told why not. */
  return async function placeCall(wish: Wish): Promise<boolean> {
    const { vendor, isVideo = false, partner, mark_id } = wish
    if (!(await callEngines.isAvailable(vendor))) return fail('请用手机端拨打电话!')

    let stopWaiting = () => {}
    let isTakenBack = false
    const isHere = () => !isTakenBack && page.isTop()
    const stopListening = interceptBack(() => {
      if (!isHere()) return false
      isTakenBack = true
      stopWaiting()
      dismissDialog()
      return true
    })
    try {
      if (!(await mayTalk(isVideo, page)) || !isHere()) return false
      if (!partner || (vendor === 'qiniu' && !mark_id)) return fail('参数错误!')
      stopWaiting = showLoading('连接中...', { mask: true })
      const order_id = wish.findOrder ? await wish.findOrder() : ''
      if (order_id === undefined || !isHere()) return false
      const whom = vendor === 'qiniu' ? { order_id } : { receiver_uid: partner }
      const reply = await askCall(vendor, 'create', { type: isVideo ? 1 : 0, mark_id, ...whom }, CallRoom)
      if (!reply) {
        tellFailure(reply)
        wish.failed?.()
        return false
      }
      if (reply.code === BUSY) leaveSoon()
      const isOffline = reply.code === OFFLINE && vendor !== 'qiniu'
      if (isOffline) checkConnection()
      if (reply.code === BUSY || isOffline) return fail(reply.msg)
      hasCheckedConnection = false
      if (!reply.data?.token) return fail(reply.msg || '房间号错误!')
      return await enter(wish, reply.data, order_id, isHere())
    } finally {
      stopListening()
      stopWaiting()
    }
  }

  /** The chat shows why they cannot talk now. */
  function leaveSoon() {
    scope.timeout(() => {
      close()
      events.emit('initChat', { msg: '聊天内容更新' })
    }, 1500)
  }

  function checkConnection() {
    if (!hasCheckedConnection) $user.getWebsocketisOnline(1)
    hasCheckedConnection = true
  }

  /** The caller has left, or the call's page did not open: the partner's phone must not ring on. */
  async function enter(wish: Wish, room: CallRoom, order_id: string, isHere: boolean) {
    // Somebody else may have called meanwhile: that call is the one of the moment.
    if (isHere) keepCall(wish.vendor, room)
    const isThere = isHere && (await pages.push(...pageOf(wish, room, order_id)))
    if (isThere) close()
    else tellEnd(wish.vendor, 'end', { channel_name: room.channelName, reason_type: 0 })
    return isThere
  }
}

function pageOf({ vendor, isVideo, partner }: Wish, room: CallRoom, order_id: string): [`/${string}`, Query] {
  if (vendor === 'qiniu')
    return ['/pages/module_utterance/roomQn', { fid: partner, startID: room.myUid, oid: order_id, type: 1 }]
  const { id } = $user.userinfo
  const name = vendor === 'tencent' ? 'roomTx' : isVideo ? 'videoCall' : 'call'
  const query = { toAccid: id, requestId: id, isVideo: isVideo ? 2 : 1, channelId: room.channelName }
  return [`/pages/module_utterance/${name}`, query]
}

function fail(text: string) {
  showToast(text)
  return false
}

async function mayTalk(isVideo: boolean, page: ReturnType<typeof usePage>) {
  if (!(await checkCallAuth())) return offerSettings('请允许麦克风权限后使用网络通话!')
  if (!isVideo || (await checkCallAuth2())) return true
  const content = '暂无麦克风、摄像头开启授权是否前往授权'
  const isWanted =
    storage.get('permissionID') === 1 &&
    (await page.showModal({ title: '温馨提示', content, cancelText: '否', confirmText: '是' }))
  if (isWanted) gotoAppPermissionSetting()
  return false
}
