/*
 * Opens microphone and camera through the browser, and turns a refusal or a missing device into
 * null instead of an error.
 */
import type { Devices } from '@/platform/vendors/callEngines/engine/stay'

export const devices: Devices = {
  openMicrophone: (deviceId) => open({ audio: deviceId ? { deviceId } : true }),
  openCamera: (isFront) => open({ video: { facingMode: isFront ? 'user' : 'environment', width: 640, height: 360 } }),

  /** Android plays where the microphone is that one speaks into. Whoever wears a headset keeps it. */
  async findEarpiece() {
    // Pages without a secure context have no `mediaDevices`, which counts as an empty list.
    const all = (await navigator.mediaDevices?.enumerateDevices().catch(() => undefined)) ?? []
    const microphones = all.filter(({ kind }) => kind === 'audioinput')
    // Labels stay empty until a device has been allowed, so before that no earpiece is found.
    if (microphones.some(({ label }) => label.startsWith('Bluetooth'))) return
    return microphones.find(({ label }) => label === 'Headset earpiece')?.deviceId
  },
}

async function open(kind: MediaStreamConstraints) {
  const stream = await navigator.mediaDevices?.getUserMedia(kind).catch(() => undefined)
  return stream?.getTracks()[0] ?? null
}
