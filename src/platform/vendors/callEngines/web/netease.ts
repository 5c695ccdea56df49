/*
 * Carries a stay over NERTC: the client's events go to listeners, speakers and screens, while
 * one's own tracks leave in a single stream. `begin` joins and then publishes that stream; `send`
 * later exchanges its audio or video, and does nothing while there is no stream. People who drop
 * out through a reconnect are held in `unnamed` until they are named again or a timer runs out.
 */
import NERTC from 'nertc-web-sdk'
import type { Stream } from 'nertc-web-sdk/types/stream'
import { Mixer } from '@/platform/vendors/callEngines/engine/mixer'
import { Speakers } from '@/platform/vendors/callEngines/engine/speakers'
import type { Stay, Surroundings } from '@/platform/vendors/callEngines/engine/stay'

interface Settings {
  engine: { appKey: string }
}

/** What it says on phones when the service has closed the room. */
const CLOSED = 30207
/** Why others have gone, by its numbers: all but these have left. */
const LOST = [1, 3]
/** Nobody has gone: one's own connection is made anew, and then it names all who are still there. */
const RECONNECTING = 4
/**
 * How long after 'CONNECTED' the people in `unnamed` have to come online again before they are
 * told as gone.
 */
const NAMING_MS = 1000

export function openNetease({ entry, own, screens, listeners }: Surroundings, { engine }: Settings): Stay {
  // Its fuller log would hold the token.
  const client = NERTC.createClient({ appkey: engine.appKey, debug: false })
  const speakers = new Speakers(own.volume)
  const mixer = new Mixer()
  /** Who has not been named since. */
  const unnamed = new Set<string>()
  let naming: ReturnType<typeof setTimeout> | undefined
  let stream: Stream | undefined
  // What the stream carries now, compared by identity in `send` so that an unchanged track is not
  // closed and opened again.
  let sent: { audio?: MediaStreamTrack; video?: MediaStreamTrack } = {}
  // True between the join and the end, so that neither the first connecting nor one's own leaving
  // is told as news.
  let isIn = false

  client.on('peer-online', ({ uid }) => {
    unnamed.delete(String(uid))
    listeners.personCame(String(uid))
  })
  client.on('peer-leave', ({ uid, reason }) => {
    speakers.silence(String(uid))
    // Nothing is told yet. If they are named again, `inOrder` drops the second arrival because
    // they never went, and the break goes unnoticed.
    if (Number(reason) === RECONNECTING) unnamed.add(String(uid))
    else listeners.personWent(String(uid), LOST.includes(Number(reason)) ? 'lost' : 'left')
  })
  client.on('stream-added', ({ stream }) => {
    client.subscribe(stream, { audio: true, video: true }).catch((error) => listeners.note('subscribe', String(error)))
  })
  client.on('stream-subscribed', ({ stream, mediaType }) => {
    const person = String(stream.getId())
    const sound = mediaType === 'audio' && stream.getAudioTrack()
    if (sound) speakers.play(person, sound)
    if (mediaType !== 'video') return
    screens.show(person, stream.getVideoTrack() ?? null)
    listeners.picture(person, true)
  })
  client.on('stream-removed', ({ stream, mediaType }) => {
    if (mediaType === 'video') listeners.picture(String(stream.getId()), false)
  })
  client.on('connection-state-change', ({ curState, reconnect }) => {
    if (!isIn) return
    // Any change stops the countdown: if the connection breaks again within the second, those
    // still unnamed wait for the next 'CONNECTED'.
    clearTimeout(naming)
    if (curState === 'CONNECTING' && reconnect) listeners.connection('lost')
    if (curState === 'CONNECTED') {
      listeners.connection('back')
      naming = setTimeout(forgetUnnamed, NAMING_MS)
    }
    if (curState === 'DISCONNECTED') listeners.connection('ended', 'ERROR')
  })
  client.on('client-banned', ({ uid }) => {
    if (String(uid) === entry.id) listeners.connection('ended', CLOSED)
  })
  client.on('channel-closed', () => listeners.connection('ended', CLOSED))
  client.on('uid-duplicate', () => listeners.connection('ended', 'uid-duplicate'))
  client.on('network-quality', (people) =>
    listeners.quality(
      people.map(({ uid, uplinkNetworkQuality, downlinkNetworkQuality }) => ({
        person: String(uid),
        sending: uplinkNetworkQuality,
        receiving: downlinkNetworkQuality,
      })),
    ),
  )
  client.on('error', (type) => listeners.note('error', type))

  function forgetUnnamed() {
    for (const person of unnamed) listeners.personWent(person, 'left')
    unnamed.clear()
  }

  async function publish() {
    const [audioSource, videoSource] = [mixer.mix(own), own.camera ?? undefined]
    const uid = Number(entry.id)
    const made = NERTC.createStream({ uid, client, audio: true, video: !!videoSource, audioSource, videoSource })
    // A failure comes back as an object without `init`; throwing its text makes `begin` reject.
    if (!('init' in made)) throw new Error(made.desc)
    await made.init()
    await client.publish(made)
    // Set only once published, so `send` leaves the stream alone until then.
    stream = made
    sent = { audio: audioSource, video: videoSource }
  }

  return {
    async begin() {
      await client.join({ channelName: entry.room, uid: Number(entry.id), token: entry.token })
      isIn = true
      await publish()
    },
    async end() {
      isIn = false
      clearTimeout(naming)
      speakers.close()
      mixer.close()
      // A failed leave must not keep the stream and the client from being destroyed.
      await client.leave().catch(() => {})
      stream?.destroy()
      await client.destroy()
    },
    async send(kind) {
      const type = kind === 'camera' ? 'video' : 'audio'
      const source = kind === 'camera' ? (own.camera ?? undefined) : mixer.mix(own)
      // When a sound starts beside an open microphone, the mixer changes to its mixed track and
      // the audio is reopened. When the sound ends, the mixer returns that same track and this
      // stops here.
      if (!stream || source === sent[type]) return
      // It takes no other track for one that is open. What is not open refuses to close.
      await stream.close({ type }).catch(() => {})
      // Cleared before opening: if that fails, a later `send` of the same track is not taken for
      // one already sent.
      sent[type] = undefined
      if (source) await stream.open({ type, [`${type}Source`]: source })
      sent[type] = source
    },
    adjustVolume: () => speakers.adjust(own.volume),
    sendMessage: () => listeners.note('sendMessage', 'There are none on this line'),
  }
}
