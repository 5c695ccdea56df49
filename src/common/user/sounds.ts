import { createPlayer } from '@/platform/device/audio'
import { appConfig } from '@/settings'
import { session } from './state'

const QUIET = 0.3

export function stopPlay() {
  session.audioElglobal?.destroy()
  session.audioElglobal = null
}

/** Rings until `stopPlay`. A browser lets nothing sound before the first tap has ended: then it rings from there on. */
export function onPlay() {
  session.audioElglobal ??= createPlayer()
  const player = session.audioElglobal
  if (!player.paused) return
  player.src = `${appConfig.imgQnUrl}/static/2025/07/15/jietinglingsheng.mp3`
  player.loop = true
  const goOn = () => void (player === session.audioElglobal && player.play())
  player.play().then((isPlaying) => isPlaying || addEventListener('click', goOn, { once: true, capture: true }))
}

/** Kind 1 is the waiting tone, which goes on until it is stopped; any other the sound of the last minute. */
export function onRoomPlay(kind: number) {
  stopRoomPlay()
  const isWaiting = kind === 1
  const player = createPlayer()
  player.src = `${appConfig.imgQnUrl}/static/2025/07/15/${isWaiting ? 'network_call_ring.mp3' : 'lastMinVoice.wav'}`
  player.loop = isWaiting
  if (isWaiting) player.volume = QUIET
  player.play()
  session.audioRoomElglobal = player
}

export function stopRoomPlay() {
  session.audioRoomElglobal?.destroy()
  session.audioRoomElglobal = null
}

export function onRoomPlayvolume(isSpeakerOn: boolean) {
  if (session.audioRoomElglobal) session.audioRoomElglobal.volume = isSpeakerOn ? 1 : QUIET
}
