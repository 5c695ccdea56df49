import QNRTC, { type QNLocalTrack, type QNRemoteTrack } from 'qnweb-rtc'
import { Speakers } from '@/platform/vendors/callEngines/engine/speakers'
import { type Stay, type Surroundings, volumeOf } from '@/platform/vendors/callEngines/engine/stay'
import type { Quality } from '..'

/** By itself it would wait for ever. */
const LONGEST_JOIN_MS = 15_000
const REPORT_MS = 2000
const qualities: Record<string, Quality> = { EXCELLENT: 1, GOOD: 2, FAIR: 3, POOR: 5 }

export function openQiniu({ entry, own, screens, listeners }: Surroundings): Stay {
  const client = QNRTC.createClient()
  const speakers = new Speakers(volumeOf(own))
  const sent: Partial<Record<'microphone' | 'sounds' | 'camera', QNLocalTrack>> = {}
  /** Who has no network at the moment. */
  const away = new Set<string>()
  let report: ReturnType<typeof setInterval> | undefined
  let isIn = false

  client.on('user-joined', (person) => listeners.personCame(person))
  client.on('user-reconnecting', (person) => away.add(person))
  client.on('user-reconnected', (person) => away.delete(person))
  client.on('user-left', (person) => {
    speakers.silence(person)
    listeners.personWent(person, away.delete(person) ? 'lost' : 'left')
  })
  client.on('user-published', async (person, tracks) => {
    try {
      await client.subscribe(tracks)
      for (const track of tracks) receive(person, track)
    } catch (error) {
      listeners.note('subscribe', String(error))
    }
  })
  client.on('user-unpublished', (person, tracks) => {
    if (!tracks.some((track) => track.isVideo())) return
    screens.show(person, null)
    listeners.picture(person, false)
  })
  client.on('connection-state-changed', (state, info) => {
    if (!isIn) return
    if (state === 'RECONNECTING') listeners.connection('lost')
    if (state === 'RECONNECTED') listeners.connection('back')
    if (state === 'DISCONNECTED' && info?.reason !== 'LEAVE') listeners.connection('ended', info?.reason ?? 'ERROR')
  })
  client.on('message-received', ({ content, userID }) => listeners.message(content, userID))
  client.on('transcoding-livestreaming-state-changed', (id, state) =>
    listeners.relay(id, state === 'STARTED' ? 'started' : 'stopped'),
  )

  function receive(person: string, track: QNRemoteTrack) {
    const media = track.getMediaStreamTrack()
    if (!media) return
    if (media.kind === 'audio') return speakers.play(`${person} ${track.trackID}`, media)
    screens.show(person, media)
    listeners.picture(person, true)
  }

  async function send(kind: keyof typeof sent) {
    const [before, media] = [sent[kind], own[kind]]
    sent[kind] = undefined
    if (before) await client.unpublish(before)
    if (!media) return
    const config = { mediaStreamTrack: media, tag: kind }
    const track = kind === 'camera' ? QNRTC.createCustomVideoTrack(config) : QNRTC.createCustomAudioTrack(config)
    sent[kind] = track
    await client.publish(track)
  }

  return {
    async begin() {
      let isLate: ReturnType<typeof setTimeout> | undefined
      const wait = new Promise<never>((_, reject) => {
        isLate = setTimeout(() => reject(new Error('The room does not answer')), LONGEST_JOIN_MS)
      })
      await Promise.race([client.join(entry.token), wait]).finally(() => clearTimeout(isLate))
      isIn = true
      await send('microphone')
      if (own.camera) await send('camera')
      report = setInterval(() => {
        const quality = qualities[client.getNetworkQuality()] ?? 0
        listeners.quality([{ person: entry.id, sending: quality, receiving: quality }])
      }, REPORT_MS)
    },
    async end() {
      isIn = false
      clearInterval(report)
      speakers.close()
      await client.leave().catch(() => {})
    },
    send: async (kind) => isIn && send(kind),
    adjustVolume: () => speakers.adjust(volumeOf(own)),
    async sendMessage(text, to) {
      const person = client.getRemoteUser(to)
      await client.sendMessage(String(Date.now()), text, person && [person])
    },

    startRelay: ({ id, address, settings }) =>
      client.startTranscodingLiveStreaming({ streamID: id, url: address, ...toRelay(settings) }),
    async changeRelay(id, people) {
      const heard = client.remoteUsers.filter(({ userID }) => people.includes(userID))
      const tracks = [sent.microphone, ...heard.flatMap((user) => user.getAudioTracks())]
      const transcodingTracks = tracks.flatMap((track) => (track?.trackID ? { trackID: track.trackID } : []))
      await client.setTranscodingLiveStreamingTracks(id, transcodingTracks)
      listeners.relay(id, 'changed')
    },
    stopRelay: (id) => client.stopTranscodingLiveStreaming(id),
  }
}

interface RelaySettings {
  width?: number
  height?: number
  fps?: number
  kbps?: number
  minRate?: number
  maxRate?: number
  holdLastFrame?: boolean
  background?: { url: string; w: number; h: number; x: number; y: number }
}

/** The browser's engine has other names for the same. */
function toRelay({ width, height, fps, kbps, minRate, maxRate, holdLastFrame, background }: RelaySettings) {
  const { url, w = 0, h = 0, x = 0, y = 0 } = background ?? {}
  return {
    ...{ width, height, holdLastFrame, videoFrameRate: fps, bitrate: kbps, minBitrate: minRate, maxBitrate: maxRate },
    ...(url && { background: { url, width: w, height: h, x, y } }),
  }
}
