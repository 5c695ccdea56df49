import { beforeEach, expect, test, vi } from 'vitest'
import { type RecordingHands, startRecording } from './recorder'

const RATE = 16_000

/** Sound that comes in when the test says so. */
let tap: { port: { onmessage?: (event: { data: Int16Array }) => void } }
let openMicrophones: number

const hear = (seconds: number) => tap.port.onmessage?.({ data: new Int16Array(seconds * RATE) })
const settled = () => vi.waitFor(() => expect(tap?.port.onmessage).toBeDefined())

beforeEach(() => {
  openMicrophones = 0
  tap = { port: {} }
  vi.stubGlobal('navigator', {
    mediaDevices: {
      async getUserMedia() {
        openMicrophones++
        return { getTracks: () => [{ stop: () => openMicrophones-- }] }
      },
    },
  })
  vi.stubGlobal(
    'AudioContext',
    class {
      audioWorklet = { addModule: async () => {} }
      resume = async () => {}
      close = async () => {}
      createMediaStreamSource = () => ({ connect() {} })
    },
  )
  vi.stubGlobal(
    'AudioWorkletNode',
    class {
      constructor() {
        // biome-ignore lint/correctness/noConstructorReturn: the test holds the only tap
        return tap
      }
    },
  )
})

function record() {
  const hands = { onStart: vi.fn(), onElapsed: vi.fn(), onStop: vi.fn(), onFail: vi.fn() } satisfies RecordingHands
  return { hands, take: startRecording(hands) }
}

test('a recording ends itself at a full minute and is handed over whole', async () => {
  const { hands } = record()
  await settled()
  hear(59)
  hear(2)
  expect(hands.onStop).toHaveBeenCalledOnce()
  const { file, duration } = hands.onStop.mock.calls[0][0]
  expect([file.type, duration, openMicrophones]).toEqual(['audio/mpeg', 60_000, 0])
  expect(file.size).toBeGreaterThan(100_000)
  expect(hands.onElapsed.mock.calls).toEqual([[59], [60]])
})

test('who lets go before the microphone is open leaves none open, and gets nothing', async () => {
  const { hands, take } = record()
  take.stop()
  await vi.waitFor(() => expect(tap.port.onmessage).toBeDefined())
  await vi.waitFor(() => expect(openMicrophones).toBe(0))
  expect([hands.onStart, hands.onStop, hands.onFail].map((hand) => hand.mock.calls.length)).toEqual([0, 0, 0])
})

test('there is one microphone: a second recording ends the first without a result', async () => {
  const first = record()
  await settled()
  tap = { port: {} }
  const second = record()
  await settled()
  hear(2)
  second.take.stop()
  expect([first.hands.onStop.mock.calls.length, openMicrophones]).toEqual([0, 0])
  expect(second.hands.onStop.mock.calls[0][0].duration).toBe(2000)
})
