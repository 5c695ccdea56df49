import { ref } from 'vue'
import { tellFailure } from '@/common/api/success'
import { globalData } from '@/common/globalData'
import { checkCallAuth, gotoAppPermissionSetting } from '@/common/tools/permissions'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { stopPlay } from '@/common/user/sounds'
import { currentCall } from '@/features/calls/records'
import { askCall, tellEnd } from '@/features/calls/requests'
import { showLoading, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import type { CallVendor } from '@/platform/vendors/callEngines'

interface Hands {
  answered(): void
  rejected(ending: { text: string }): void
  /** The service has not accepted the answer: the call may be over. */
  refused(): void
}

/** What somebody does about the call that is ringing. */
export function useAnswer(vendor: CallVendor, { answered, rejected, refused }: Hands) {
  const { channelName: channel_name = '', callUser } = currentCall(vendor)
  const isQiniu = vendor === 'qiniu'
  const page = usePage()

  const hasDeclined = ref(false)
  /** True also when no reply has come: the service may count the call as answered. */
  let isAnswerSent = false

  const [answer, isAnswering] = useOneAtATime(async () => {
    pickUp()
    const mayTalk = await checkCallAuth()
    if (hasDeclined.value) return
    if (!mayTalk) return offerSettings()
    isAnswerSent = true
    const stopWaiting = isQiniu ? showLoading('') : () => {}
    const reply = await askCall(vendor, 'answer', { channel_name, reason_type: 0 }).finally(stopWaiting)
    isAnswerSent = reply !== false
    if (hasDeclined.value) return
    if (reply) return answered()
    tellFailure(reply)
    if (reply === false) refused()
  })

  /** Declining needs no microphone, and waits for nobody. */
  function reject() {
    pickUp()
    hasDeclined.value = true
    if (vendor !== 'netease') showToast('拒绝接听', { mask: true })
    tellEnd(vendor, isAnswerSent ? 'end' : 'reject', { channel_name, reason_type: 0 })
    globalData.roomCallInfo = {}
    rejected({ text: '已拒绝，通话结束' })
  }

  /** Its own page rings for any other call. */
  function pickUp() {
    globalData.room_name_status = false
    if (isQiniu) stopPlay()
  }

  async function offerSettings() {
    const content = isQiniu ? '请同意授权后使用语音通话功能!' : '请允许麦克风权限后使用网络通话!'
    if (await page.showModal({ title: '温馨提示', content, confirmText: '去设置' })) gotoAppPermissionSetting()
  }

  return { callUser, answer, reject, isAnswering, hasDeclined }
}
