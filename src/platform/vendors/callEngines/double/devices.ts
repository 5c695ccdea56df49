/*
 * Opens a microphone or camera through the browser and gives its first track, or null.
 */
import { phone } from '@/platform/standin/phone'

export const openMicrophone = () => open('microphone', { audio: true })

export const openCamera = (isFront: boolean) =>
  open('camera', { video: { facingMode: isFront ? 'user' : 'environment', width: 640, height: 360 } })

export const findEarpiece = async () => undefined

/** Nothing when there is none, or when the person has not allowed it. */
async function open(name: 'microphone' | 'camera', kind: MediaStreamConstraints): Promise<MediaStreamTrack | null> {
  if (phone.platform !== 'web' && phone.permissions[name] !== 'granted') return null
  const stream = await navigator.mediaDevices.getUserMedia(kind).catch(() => undefined)
  return stream?.getTracks()[0] ?? null
}
