import tapUrl from './recorderTap.js?url&no-inline'

export interface Recording {
  /** An mp3 at 16000 Hz. */
  file: File
  /** Milliseconds, at most `MAX_RECORDING_MS`. */
  duration: number
}

export interface RecordingHands {
  /** The microphone is open and the recording runs. */
  onStart?(): void
  onElapsed?(seconds: number): void
  /** The end, by `stop` or because the limit is reached. Never after `drop`. */
  onStop?(recording: Recording): void
  /** No microphone, or it is refused. */
  onFail?(): void
}

export interface Take {
  /** Ends the recording and hands it over. Before the start event there is nothing to hand over: it just ends. */
  stop(): void
  drop(): void
}

const MAX_RECORDING_MS = 60_000
const RATE = 16_000
const MAX_SAMPLES = (MAX_RECORDING_MS / 1000) * RATE

let current: Take | undefined

/** There is one microphone: whoever starts takes it over, and the earlier recording is dropped. */
export function startRecording(hands: RecordingHands): Take {
  current?.drop()

  let isOver = false
  let end: (() => Recording) | undefined

  const take: Take = {
    stop() {
      if (isOver) return
      const recording = end?.()
      take.drop()
      if (recording) hands.onStop?.(recording)
    },
    drop() {
      isOver = true
      end?.()
      end = undefined
      if (current === take) current = undefined
    },
  }
  current = take

  openMicrophone((seconds) => hands.onElapsed?.(seconds), take.stop).then(
    (close) => {
      end = close
      if (isOver) return take.drop()
      hands.onStart?.()
    },
    () => {
      if (isOver) return
      take.drop()
      hands.onFail?.()
    },
  )
  return take
}

/** Fetches what the first recording needs, so that it starts without a wait. */
export function prepareRecorder() {
  loadEncoder().catch(() => {})
}

const loadEncoder = () => import('@breezystack/lamejs')

/** Resolves once sound comes in. The result closes the microphone and gives what was recorded. */
async function openMicrophone(onElapsed: (seconds: number) => void, onFull: () => void) {
  const { Mp3Encoder } = await loadEncoder()
  const microphone = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
  const context = new AudioContext({ sampleRate: RATE })
  const close = () => {
    for (const track of microphone.getTracks()) track.stop()
    if (context.state !== 'closed') context.close().catch(() => {})
  }

  try {
    await context.audioWorklet.addModule(tapUrl)
    await context.resume()
    const encoder = new Mp3Encoder(1, RATE, 32)
    const parts: BlobPart[] = []
    let samples = 0
    let isClosed = false

    const tap = new AudioWorkletNode(context, 'recorder-tap', { numberOfOutputs: 0 })
    tap.port.onmessage = ({ data }: MessageEvent<Int16Array>) => {
      if (isClosed) return
      const sound = data.subarray(0, MAX_SAMPLES - samples)
      const before = Math.floor(samples / RATE)
      samples += sound.length
      parts.push(new Uint8Array(encoder.encodeBuffer(sound)))
      const seconds = Math.floor(samples / RATE)
      if (seconds > before) onElapsed(seconds)
      if (samples >= MAX_SAMPLES) onFull()
    }
    context.createMediaStreamSource(microphone).connect(tap)

    return (): Recording => {
      if (!isClosed) {
        isClosed = true
        close()
        parts.push(new Uint8Array(encoder.flush()))
      }
      const file = new File(parts, `${Date.now()}.mp3`, { type: 'audio/mpeg' })
      return { file, duration: Math.round((samples * 1000) / RATE) }
    }
  } catch (error) {
    close()
    throw error
  }
}
