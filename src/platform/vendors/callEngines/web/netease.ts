import NERTC from 'nertc-web-sdk'
import type { Stream } from 'nertc-web-sdk/types/stream'
import { Mixer } from '@/platform/vendors/callEngines/engine/mixer'
import { Speakers } from '@/platform/vendors/callEngines/engine/speakers'
import { type Stay, type Surroundings, volumeOf } from '@/platform/vendors/callEngines/engine/stay'

interface Settings {
  engine: { appKey: string }
}

/** What it says on phones when the service has closed the room. */
const CLOSED = 30207
/** Why others have gone, by its numbers: all but these have left. */
const LOST = [1, 3, 4]

export function openNetease({ entry, own, screens, listeners }: Surroundings, { engine }: Settings): Stay {
  const client = NERTC.createClient({ appkey: engine.appKey })
  const speakers = new Speakers(volumeOf(own))
  const mixer = new Mixer()
  let stream: Stream | undefined
  let isIn = false
  let isLost = false

  client.on('peer-online', ({ uid }) => listeners.personCame(String(uid)))
  client.on('peer-leave', ({ uid, reason }) => {
    speakers.silence(String(uid))
    listeners.personWent(String(uid), LOST.includes(Number(reason)) ? 'lost' : 'left')
  })
  client.on('stream-added', ({ stream }) => {
    client.subscribe(stream, { audio: true, video: true }).catch((error) => listeners.note('subscribe', String(error)))
  })
  client.on('stream-subscribed', ({ stream, mediaType }) => {
    const person = String(stream.getId())
    const sound = mediaType === 'audio' && stream.getAudioTrack()
    if (sound) speakers.play(person, sound)
    if (mediaType === 'video') showPicture(person, stream.getVideoTrack() ?? null)
  })
  client.on('stream-removed', ({ stream, mediaType }) => {
    if (mediaType === 'video') showPicture(String(stream.getId()), null)
  })
  client.on('connection-state-change', ({ curState, reconnect }) => {
    if (!isIn) return
    if (reconnect && curState === 'CONNECTING') tellNetwork(false)
    else if (curState === 'CONNECTED') tellNetwork(true)
    else if (curState === 'DISCONNECTED') listeners.connection('ended', 'ERROR')
  })
  client.on('client-banned', () => listeners.connection('ended', CLOSED))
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

  function showPicture(person: string, track: MediaStreamTrack | null) {
    screens.show(person, track)
    listeners.picture(person, track !== null)
  }

  function tellNetwork(isBack: boolean) {
    if (isLost !== isBack) return
    isLost = !isBack
    listeners.connection(isBack ? 'back' : 'lost')
  }

  const sound = () => mixer.mix([own.microphone, own.sounds]) ?? undefined

  return {
    async begin() {
      const uid = Number(entry.id)
      await client.join({ channelName: entry.room, uid, token: entry.token })
      isIn = true
      const [audioSource, videoSource] = [sound(), own.camera ?? undefined]
      if (!audioSource && !videoSource) return
      const made = NERTC.createStream({
        ...{ uid, client, audio: !!audioSource, video: !!videoSource, audioSource, videoSource },
      })
      if (!('init' in made)) throw new Error(made.desc)
      stream = made
      await stream.init()
      await client.publish(stream)
    },
    async end() {
      isIn = false
      speakers.close()
      mixer.close()
      await client.leave().catch(() => {})
      stream?.destroy()
      await client.destroy()
    },
    async send(kind) {
      if (!isIn || !stream) return
      if (kind === 'camera') {
        if (own.camera) await stream.open({ type: 'video', videoSource: own.camera })
        else await stream.close({ type: 'video' })
        return
      }
      // It plays no sounds into a call itself: they are mixed with the microphone, and that takes its place.
      await stream.close({ type: 'audio' })
      const audioSource = sound()
      if (audioSource) await stream.open({ type: 'audio', audioSource })
    },
    adjustVolume: () => speakers.adjust(volumeOf(own)),
    sendMessage: () => listeners.note('sendMessage', 'There are none on this line'),
  }
}
