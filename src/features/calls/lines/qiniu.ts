import type { CallHabits, CallHands, CallLine } from './line'
import { relayCall } from './relay'

const settings = {
  audioScene: 'VOICE_CHAT',
  configuration: {
    policy: 'forceUDP',
    logLevel: 'info',
    stereo: true,
    bwePolicy: 'TCC',
    allowAudioMixWithOthers: true,
    hWCodecEnabled: true,
    maintainResolution: false,
    fieldTrials: '',
    encoderQualityMode: true,
    isAEC3Enabled: true,
  },
  microphone: { communicationModeOn: true, sampleRate: 48_000, bitrate: 64 },
  userData: '测试',
}

/** What the two phones say to each other: the sender has hung up. */
const HUNG_UP = '123456'
/** Before the seconds that the sender needed to come back. */
const CAME_BACK = 'clsj-'
/** A partner who leaves the room without hanging up may come back. */
const RETURN_MS = 5000
const BOTH = 2

export const qiniuVoice: CallLine = {
  vendor: 'qiniu',
  settings,
  cancelled: 'qnrtc_call_cancel',
  lastMinute: 'qnrtc_last_minute',
  callerWaitsMs: 0,
  calleeWaitsMs: 0,
  ringsWhileStarting: true,
  ringsBackOnIos: true,
  tooSoon: '通话正常接通才能关闭麦克风',
  habits,
}

function habits(call: CallHands): CallHabits {
  const relay = call.isCaller ? relayCall(call) : undefined
  let partner = ''
  let lastWord = ''

  return {
    personCame(person) {
      partner = person
      relay?.carry(person)
    },
    message(text) {
      lastWord = text
      call.log('message-received用户接收消息', text)
      if (text.includes(CAME_BACK))
        call.log('用户接收消息对方当前重连时间共多少秒', { time: Number(text.split('-')[1]) || 0 })
    },
    personWent() {
      if (lastWord === HUNG_UP) call.part(undefined, 0)
      else call.timeout(() => call.checkRoom(BOTH), RETURN_MS)
    },
    connection(state) {
      if (state === 'ended') call.checkRoom()
    },
    relay: relay?.follow,
    farewell() {
      const engine = call.engine()
      engine?.sendMessage(HUNG_UP, partner).catch(() => {})
    },
    leave: relay?.stop,
  }
}
