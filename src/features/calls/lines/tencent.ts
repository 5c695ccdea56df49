import { appConfig } from '@/settings'
import type { CallLine } from './line'

const settings = { sdkAppId: appConfig.tencentCallId, roomId: 0, audioQuality: 'TRTCAudioQualitySpeech' }

export const tencentVoice: CallLine = {
  vendor: 'tencent',
  settings: { ...settings, scene: 'TRTCAppSceneAudioCall' },
  cancelled: 'tx_call_cancel',
  lastMinute: 'tx_last_minute',
  callerWaitsMs: 1000,
  calleeWaitsMs: 500,
  opensWith: 'loudspeaker',
  tooSoon: '通话正常接通才能关闭麦克风',
}

export const tencentVideo: CallLine = {
  ...tencentVoice,
  isVideo: true,
  startsWithPage: true,
  startsWithOther: true,
  settings: { ...settings, scene: 'TRTCAppSceneVideoCall' },
}
