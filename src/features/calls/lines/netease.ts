import { appConfig } from '@/settings'
import type { CallLine } from './line'

const settings = {
  engine: { appKey: appConfig.neteaseCallKey, logDir: '', logLevel: 3 },
  parameters: { keyAudioAINSEnable: true },
  /** For a conversation. */
  channelProfile: 0,
  audio: { profile: 1, scenario: 1 },
  video: {
    videoStreamType: 0,
    maxProfile: 2,
    frameRate: 24,
    minFrameRate: 15,
    bitrate: 2000,
    minBitrate: 1000,
    width: 640,
    height: 360,
    cropMode: 1,
    degradationPreference: 0,
    mirrorMode: 0,
    orientationMode: 0,
  },
  ownPicture: { renderMode: 1, mirrorMode: 0, isMediaOverlay: false },
  otherPicture: { renderMode: 1, mirrorMode: 0, isMediaOverlay: true },
}

export const neteaseVoice: CallLine = {
  vendor: 'netease',
  settings,
  cancelled: 'yunxin_call_cancel',
  lastMinute: 'yunxin_last_minute',
  callerWaitsMs: 1000,
  calleeWaitsMs: 500,
  opensWith: 'loudspeaker',
  tooSoon: '通话接通5s后才可关闭麦克风，请稍等！',
  removed: 30207,
}

export const neteaseVideo: CallLine = {
  ...neteaseVoice,
  isVideo: true,
  startsWithPage: true,
  opensWith: 'earpiece',
  countsDown: true,
}
