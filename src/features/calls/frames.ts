import { globalData } from '@/common/globalData'
import { tell } from '@/common/store/audience'
import type { FrameHandlers } from '@/common/store/frames'
import { lastOfBurst } from '@/common/use/lastOfBurst'
import { createFrontLog } from '@/common/user/reports'
import { stopPlay } from '@/common/user/sounds'
import { session } from '@/common/user/state'
import { showToast } from '@/platform/messages'

export const callFrames = {
  qn_called() {
    createFrontLog('监听信息qn_called', [session.qiniu_call])
    fetchQiniuCall()
  },
  tx_called() {
    createFrontLog('监听信息tx_called', [null])
    forgetCall()
    session.getUserTencentCall()
  },
  yunxin_called() {
    createFrontLog('监听信息yunxin_called', [session.yunxin_call])
    forgetCall()
    session.getUserYunxinCall()
  },
  rtc_call_cancel(frame) {
    stopPlay()
    createFrontLog('监听推送信息rtc_call_cancel', [session.qiniu_call])
    tell('qnrtc_call_cancel', frame)
    tell('tx_call_cancel', frame)
  },
  yunxin_call_cancel(frame) {
    stopPlay()
    createFrontLog('监听推送信息yunxin_call_cancel', [session.yunxin_call])
    tell('yunxin_call_cancel', frame)
  },
  rtc_msg({ msg = '' }) {
    createFrontLog(`监听信息rtc_msg${session.qiniu_call}`, [msg])
    showToast(msg, { mask: true, duration: 5000 })
  },
  yunxin_msg({ msg = '' }) {
    createFrontLog('监听信息yunxin_msg1', [session.yunxin_call])
    createFrontLog('监听信息yunxin_msg2', [msg])
    showToast(msg)
  },
  rtc_last_minute(frame) {
    createFrontLog(`监听信息rtc_last_minute${session.qiniu_call}`, [])
    tell('qnrtc_last_minute', frame)
    tell('tx_last_minute', frame)
  },
  yunxin_last_minute(frame) {
    createFrontLog('监听信息yunxin_last_minute', [session.yunxin_call])
    tell('yunxin_last_minute', frame)
  },
} satisfies Partial<FrameHandlers>

const fetchQiniuCall = lastOfBurst(300, () => {
  session.info = {}
  session.getQnCall()
})

function forgetCall() {
  session.info = {}
  globalData.roomCallInfo = {}
}
