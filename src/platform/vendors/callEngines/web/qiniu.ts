import QNRTC, { type QNCustomAudioTrack, type QNCustomVideoTrack, QNLogLevel, type QNRemoteTrack } from 'qnweb-rtc'
import { Mixer } from '@/platform/vendors/callEngines/engine/mixer'
import { Speakers } from '@/platform/vendors/callEngines/engine/speakers'
import type { Stay, Surroundings } from '@/platform/vendors/callEngines/engine/stay'
import type { Quality } from '..'
import { type RelaySettings, toRelay } from './qiniuRelay'

interface Settings {
  microphone?: { bitrate: number }
  userData?: string
}

const REPORT_MS = 2000
const qualities: Record<string, Quality> = { EXCELLENT: 1, GOOD: 2, FAIR: 3, POOR: 4 }
/** It could not come back for too long. Its other numbers say why the room does not want one any more. */
const NO_WAY_BACK = [10004, 10007]

export function openQiniu({ entry, own, screens, listeners }: Surroundings, settings: Settings): Stay {
  // It would log the token, and where the call is relayed to.
  QNRTC.setLogLevel(QNLogLevel.NONE)
  // One every 5 s: by itself it gives up long before people do.
  QNRTC.setConfig({ reconnectTimes: 8 })
  const client = QNRTC.createClient()
  const speakers = new Speakers(own.volume)
  // It changes no track by itself, and phones listen to the first one only.
  const mixer = new Mixer(true)
  let sound: QNCustomAudioTrack | undefined
  let picture: { track: QNCustomVideoTrack; camera: MediaStreamTrack } | undefined
  /** What others send, with the media that plays of it. */
  const received = new Map<QNRemoteTrack, MediaStreamTrack | undefined>()
  /** Who has no network at the moment. */
  const away = new Set<string>()
  let relay: { id: string; people: string[] } | undefined
  let report: ReturnType<typeof setInterval> | undefined
  let isIn = false

  client.on('user-joined', (person) => listeners.personCame(person))
  client.on('user-reconnecting', (person) => away.add(person))
  client.on('user-reconnected', (person) => away.delete(person))
  client.on('user-left', (person) => {
    speakers.silence(person)
    listeners.personWent(person, away.delete(person) ? 'lost' : 'left')
  })
  client.on('user-published', async (_, tracks) => {
    try {
      await client.subscribe(tracks)
      for (const track of tracks) received.set(track, undefined)
      play()
      await fillRelay()
    } catch (error) {
      listeners.note('subscribe', String(error))
    }
  })
  client.on('user-unpublished', (person, tracks) => {
    for (const track of tracks) received.delete(track)
    if (tracks.some((track) => track.isVideo())) listeners.picture(person, false)
  })
  client.on('connection-state-changed', (state, info) => {
    if (!isIn) return
    if (state === 'RECONNECTING') listeners.connection('lost')
    if (state === 'RECONNECTED') listeners.connection('back')
    if (state !== 'DISCONNECTED' || !info || info.reason === 'LEAVE') return
    const { reason, errorCode = 0 } = info
    listeners.connection('ended', reason !== 'ERROR' || NO_WAY_BACK.includes(errorCode) ? reason : errorCode)
  })
  client.on('message-received', ({ content, userID }) => listeners.message(content, userID))
  client.on('transcoding-livestreaming-state-changed', (id, state) =>
    listeners.relay(id, state === 'STARTED' ? 'started' : 'stopped'),
  )

  /** A mended connection brings new media for what has long been received, without a word. */
  function play() {
    for (const [track, playing] of received) {
      const media = track.getMediaStreamTrack()
      const person = track.userID
      if (!media || !person || media === playing) continue
      received.set(track, media)
      if (media.kind === 'audio') {
        speakers.play(person, media)
        continue
      }
      screens.show(person, media)
      listeners.picture(person, true)
    }
  }

  async function sendSound() {
    const track = QNRTC.createCustomAudioTrack({ mediaStreamTrack: mixer.mix(own), ...settings.microphone })
    await client.publish(track)
    sound = track
    await fillRelay()
  }

  async function sendPicture() {
    const { camera } = own
    if (picture && picture.camera !== camera) {
      await client.unpublish(picture.track)
      picture.track.destroy()
      picture = undefined
    }
    if (!camera || picture) return
    const track = QNRTC.createCustomVideoTrack({ mediaStreamTrack: camera })
    await client.publish(track)
    picture = { track, camera }
  }

  /** Carries what there is of its people. The rest of it is added as it comes. */
  async function fillRelay() {
    if (!relay) return
    const { id, people } = relay
    const others = client.remoteUsers.filter(({ userID }) => people.includes(userID))
    const tracks = [people.includes(entry.id) ? sound : undefined, ...others.flatMap((user) => user.getAudioTracks())]
    const transcodingTracks = tracks.flatMap((track) => (track?.trackID ? { trackID: track.trackID } : []))
    try {
      await client.setTranscodingLiveStreamingTracks(id, transcodingTracks)
      listeners.relay(id, 'changed')
    } catch (error) {
      listeners.note('relay', String(error))
    }
  }

  return {
    async begin() {
      const isConnected = new Promise<void>((resolve) => {
        client.on('connection-state-changed', (state) => state === 'CONNECTED' && resolve())
      })
      // Its join says so only after it has asked for more, which may take long.
      await Promise.race([client.join(entry.token, settings.userData), isConnected])
      isIn = true
      await sendSound()
      await sendPicture()
      report = setInterval(() => {
        play()
        const sending = qualities[client.getNetworkQuality()] ?? 0
        const others = client.remoteUsers.map(({ userID }) => {
          const quality = qualities[client.getUserNetworkQuality(userID)] ?? 0
          return { person: userID, sending: quality, receiving: quality }
        })
        listeners.quality([{ person: entry.id, sending, receiving: sending }, ...others])
      }, REPORT_MS)
    },
    async end() {
      isIn = false
      clearInterval(report)
      speakers.close()
      mixer.close()
      await client.leave().catch(() => {})
      // They keep timers of their own.
      sound?.destroy()
      picture?.track.destroy()
    },
    send: async (kind) => (kind === 'camera' ? sendPicture() : mixer.mix(own)),
    adjustVolume: () => speakers.adjust(own.volume),
    async sendMessage(text, to) {
      const person = client.getRemoteUser(to)
      if (person) await client.sendMessage(String(Date.now()), text, [person])
    },

    startRelay: ({ id, address, settings }) =>
      client.startTranscodingLiveStreaming({ streamID: id, url: address, ...toRelay(settings as RelaySettings) }),
    async changeRelay(id, people) {
      relay = { id, people }
      await fillRelay()
    },
    async stopRelay(id) {
      relay = undefined
      await client.stopTranscodingLiveStreaming(id)
    },
  }
}
