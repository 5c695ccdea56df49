import TRTC from 'trtc-sdk-v5'
import { Mixer } from '@/platform/vendors/callEngines/engine/mixer'
import { type Stay, type Surroundings, volumeOf } from '@/platform/vendors/callEngines/engine/stay'

interface Settings {
  sdkAppId: number
}

/** By the numbers that Tencent's engine gives on phones. */
const REASONS: Record<string, number> = { kick: 1, banned: 1, room_disband: 2 }
const TIMED_OUT = 1
const TEXT = 1

export function openTencent({ entry, own, screens, listeners }: Surroundings, { sdkAppId }: Settings): Stay {
  const engine = TRTC.create({ enableAutoPlayDialog: false })
  const mixer = new Mixer()
  const present = new Set<string>()
  let isIn = false

  engine.on(TRTC.EVENT.REMOTE_USER_ENTER, ({ userId }) => {
    present.add(userId)
    adjustVolume()
    listeners.personCame(userId)
  })
  engine.on(TRTC.EVENT.REMOTE_USER_EXIT, ({ userId, reason }) => {
    present.delete(userId)
    listeners.personWent(userId, Number(reason) === TIMED_OUT ? 'lost' : 'left')
  })
  engine.on(TRTC.EVENT.REMOTE_VIDEO_AVAILABLE, async ({ userId, streamType }) => {
    try {
      await engine.startRemoteVideo({ userId, streamType, view: null })
      screens.show(userId, engine.getVideoTrack({ userId, streamType }))
      listeners.picture(userId, true)
    } catch (error) {
      listeners.note('startRemoteVideo', String(error))
    }
  })
  engine.on(TRTC.EVENT.REMOTE_VIDEO_UNAVAILABLE, ({ userId }) => {
    screens.show(userId, null)
    listeners.picture(userId, false)
  })
  engine.on(TRTC.EVENT.CONNECTION_STATE_CHANGED, ({ state, prevState }) => {
    if (!isIn) return
    if (String(state) === 'RECONNECTING') listeners.connection('lost')
    else if (String(prevState) === 'RECONNECTING' && /^(RE)?CONNECTED$/.test(state)) listeners.connection('back')
    else if (String(state) === 'DISCONNECTED') listeners.connection('ended', 'ERROR')
  })
  engine.on(TRTC.EVENT.KICKED_OUT, ({ reason }) => listeners.connection('ended', REASONS[reason] ?? reason))
  engine.on(TRTC.EVENT.NETWORK_QUALITY, ({ uplinkNetworkQuality: sending, downlinkNetworkQuality: receiving }) =>
    listeners.quality([{ person: entry.id, sending, receiving }]),
  )
  engine.on(TRTC.EVENT.CUSTOM_MESSAGE, ({ userId, data }) => listeners.message(new TextDecoder().decode(data), userId))
  engine.on(TRTC.EVENT.ERROR, ({ code, message }) => listeners.note('error', { code, message }))

  /** In per cent. */
  function adjustVolume() {
    for (const person of present) engine.setRemoteAudioVolume(person, volumeOf(own) * 100)
  }

  const sound = () => mixer.mix([own.microphone, own.sounds])

  async function sendPicture() {
    if (!own.camera) return engine.stopLocalVideo()
    const option = { videoTrack: own.camera }
    // It refuses what has begun already.
    await engine.startLocalVideo({ view: null, option }).catch(() => engine.updateLocalVideo({ option }))
  }

  return {
    async begin() {
      await engine.enterRoom({
        ...{ sdkAppId, userId: entry.id, userSig: entry.token, strRoomId: entry.room },
        ...{ scene: TRTC.TYPE.SCENE_RTC, enableAutoPlayDialog: false },
      })
      isIn = true
      const audioTrack = sound()
      if (audioTrack) await engine.startLocalAudio({ option: { audioTrack } })
      if (own.camera) await sendPicture()
    },
    async end() {
      isIn = false
      mixer.close()
      await engine.exitRoom().catch(() => {})
      engine.destroy()
    },
    async send(kind) {
      if (!isIn) return
      if (kind === 'camera') return sendPicture()
      const audioTrack = sound()
      if (audioTrack) await engine.updateLocalAudio({ option: { audioTrack } })
    },
    adjustVolume,
    sendMessage: (text) =>
      engine.sendCustomMessage({ cmdId: TEXT, data: new TextEncoder().encode(text).buffer as ArrayBuffer }),
  }
}
