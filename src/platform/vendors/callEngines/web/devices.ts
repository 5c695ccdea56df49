import type { Devices } from '@/platform/vendors/callEngines/engine/stay'

export const devices: Devices = {
  openMicrophone: () => open({ audio: true }),
  openCamera: (isFront) => open({ video: { facingMode: isFront ? 'user' : 'environment', width: 640, height: 360 } }),
}

async function open(kind: MediaStreamConstraints) {
  const stream = await navigator.mediaDevices?.getUserMedia(kind).catch(() => undefined)
  return stream?.getTracks()[0] ?? null
}
