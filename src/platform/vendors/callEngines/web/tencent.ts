import TRTC from 'trtc-sdk-v5'
import { Mixer } from '@/platform/vendors/callEngines/engine/mixer'
import type { Stay, Surroundings } from '@/platform/vendors/callEngines/engine/stay'

interface Settings {
  sdkAppId: number
}

/** By the numbers that Tencent's engine gives on phones. */
const REASONS: Record<string, number> = { kick: 1, banned: 1, room_disband: 2 }
const TIMED_OUT = 1
const TEXT = 1
const SILENT = 5

export function openTencent({ entry, own, screens, listeners }: Surroundings, { sdkAppId }: Settings): Stay {
  // Whatever fails, it would log with the token, and send that home.
  TRTC.setLogLevel(SILENT, false)
  const engine = TRTC.create({ enableAutoPlayDialog: false })
  const mixer = new Mixer()
  const { EVENT, ERROR_CODE } = TRTC
  const streamType = TRTC.TYPE.STREAM_TYPE_MAIN
  let isIn = false

  engine.on(EVENT.REMOTE_USER_ENTER, ({ userId }) => listeners.personCame(userId))
  engine.on(EVENT.REMOTE_USER_EXIT, ({ userId, reason }) =>
    listeners.personWent(userId, Number(reason) === TIMED_OUT ? 'lost' : 'left'),
  )
  engine.on(EVENT.REMOTE_VIDEO_AVAILABLE, async ({ userId }) => {
    listeners.picture(userId, true)
    try {
      await engine.startRemoteVideo({ userId, streamType, view: null })
      showPicture(userId)
    } catch (error) {
      listeners.note('startRemoteVideo', String(error))
    }
  })
  engine.on(EVENT.REMOTE_VIDEO_UNAVAILABLE, ({ userId }) => listeners.picture(userId, false))
  // A mended connection brings the same picture by a new track.
  engine.on(EVENT.TRACK, ({ userId, track }) => userId && track.kind === 'video' && showPicture(userId))
  engine.on(EVENT.CONNECTION_STATE_CHANGED, ({ state }) => {
    if (!isIn) return
    if (String(state) === 'DISCONNECTED') listeners.connection('lost')
    if (String(state) === 'CONNECTED') listeners.connection('back')
  })
  engine.on(EVENT.KICKED_OUT, ({ reason }) => listeners.connection('ended', REASONS[reason] ?? reason))
  engine.on(EVENT.NETWORK_QUALITY, ({ uplinkNetworkQuality: sending, downlinkNetworkQuality: receiving }) =>
    listeners.quality([{ person: entry.id, sending, receiving }]),
  )
  engine.on(EVENT.CUSTOM_MESSAGE, ({ userId, data }) => listeners.message(new TextDecoder().decode(data), userId))
  engine.on(EVENT.ERROR, ({ code, extraCode, message }) => {
    listeners.note('error', { code, extraCode, message })
    // These two it tells after it has given up and left the room. What it can go on with has a second number.
    const hasLeft = code === ERROR_CODE.SERVER_ERROR || (code === ERROR_CODE.OPERATION_FAILED && !extraCode)
    if (isIn && hasLeft) listeners.connection('ended', 'ERROR')
  })

  engine.on(
    EVENT.PUBLISH_STATE_CHANGED,
    ({ mediaType, reason }) => reason && listeners.note('publish', { mediaType, reason }),
  )

  const showPicture = (userId: string) => screens.show(userId, engine.getVideoTrack({ userId, streamType }))

  /** In per cent, and for whoever comes later too. */
  const adjustVolume = () => engine.setRemoteAudioVolume('*', own.volume * 100)

  // What has begun already refuses to begin, and takes another track instead.
  async function sendSound() {
    const option = { audioTrack: mixer.mix(own) }
    await engine.startLocalAudio({ option }).catch(() => engine.updateLocalAudio({ option }))
  }

  async function sendPicture() {
    if (!own.camera) return engine.stopLocalVideo()
    const option = { videoTrack: own.camera }
    await engine.startLocalVideo({ view: null, option }).catch(() => engine.updateLocalVideo({ option }))
  }

  return {
    async begin() {
      adjustVolume()
      await engine.enterRoom({
        ...{ sdkAppId, userId: entry.id, userSig: entry.token, strRoomId: entry.room },
        ...{ scene: TRTC.TYPE.SCENE_RTC, enableAutoPlayDialog: false },
      })
      isIn = true
      await sendSound()
      if (own.camera) await sendPicture()
    },
    async end() {
      const hasEntered = isIn
      isIn = false
      mixer.close()
      // An exit would wait for the entry, which without a network takes for ever. Its destruction breaks that off.
      if (hasEntered) await engine.exitRoom().catch(() => {})
      engine.destroy()
    },
    send: (kind) => (kind === 'camera' ? sendPicture() : sendSound()),
    adjustVolume,
    sendMessage: (text) =>
      engine.sendCustomMessage({ cmdId: TEXT, data: new TextEncoder().encode(text).buffer as ArrayBuffer }),
  }
}
