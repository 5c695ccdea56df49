/*
 * Tests the engine with devices and a vendor that are both played here. `makeEngine` records what
 * the listeners hear in `told` and the opened tracks in `opened`, while the tests speak for the
 * vendor through the surroundings that the engine hands over. Time is faked, so that long waits
 * pass at once. The last test is about the mixer alone.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { CallListeners } from '..'
import { Engine } from './engine'
import { Mixer } from './mixer'
import type { Stay, Surroundings } from './stay'

class Track {
  enabled = true
  muted = false
  readyState = 'live'
  onended = () => {}
  onmute = () => {}
  stop() {
    this.readyState = 'ended'
  }
}

const entry = { room: 'r1', token: 'secret', id: '15', isVideo: false }
const forEver = () => new Promise<never>(() => {})

beforeEach(() => {
  // The faked clock also runs along with the real one, so a plain await on `join` gets past the 5
  // ms of opening without being pushed.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  HTMLMediaElement.prototype.play = async () => {}
})

/** An engine whose devices and vendor the test plays. */
function makeEngine(begin = async () => {}) {
  const opened: Track[] = []
  const told: unknown[][] = []
  const open = vi.fn(async (_?: unknown) => {
    // Opening takes 5 ms, which lets a test leave before it is done, at 2 ms, or after it, at 10
    // ms.
    await new Promise((resolve) => setTimeout(resolve, 5))
    opened.push(new Track())
    return opened.at(-1) as unknown as MediaStreamTrack | null
  })
  const stay = { begin: vi.fn(begin), end: vi.fn(), send: vi.fn(async () => {}), adjustVolume() {}, sendMessage() {} }
  // Whatever listener is called, the proxy notes its name and data as one entry, in the order of
  // the calls.
  const listeners = new Proxy({} as CallListeners, {
    get:
      (_, name) =>
      (...data: unknown[]) =>
        told.push([name, ...data]),
  })
  let around = {} as Surroundings
  const findEarpiece = async () => 'ear'
  const engine = new Engine(
    listeners,
    { openMicrophone: open, openCamera: open, findEarpiece },
    (surroundings): Stay => {
      // Known only once the engine has made its stay, which is why `vendor` and `own` are
      // functions that read it late.
      around = surroundings
      return stay
    },
  )
  return { engine, opened, told, open, stay, vendor: () => around.listeners, own: () => around.own }
}

// The number is when the person leaves. Rows without one wait 30,100 ms and never leave: there the
// engine itself has to give up.
test.each<[string, Stay['begin'], number?]>([
  ['who leaves while still asked for the microphone', async () => {}, 2],
  ['who leaves before the vendor has let them in', forEver, 10],
  ['whom the vendor never answers', forEver],
  ['whom the vendor refuses', () => Promise.reject(new Error('no'))],
])('no microphone stays open: %s', async (_, begin, leavesAfter = 30_100) => {
  const { engine, opened, stay } = makeEngine(begin)
  const outcome = engine.join(entry).then(
    () => 'in',
    () => 'out',
  )
  await vi.advanceTimersByTimeAsync(leavesAfter)
  if (leavesAfter < 100) await engine.leave()
  expect(await outcome).toBe('out')
  // Whoever left at 2 ms gets the microphone only at 5 ms. This lets it arrive, to see that it is
  // closed then too.
  await vi.advanceTimersByTimeAsync(10)
  expect(opened.map(({ readyState }) => readyState)).toEqual(['ended'])
  expect(stay.end).toHaveBeenCalled()
})

test('whoever gets in only after they have left is taken out again', async () => {
  let letIn = () => {}
  const { engine, stay } = makeEngine(() => new Promise((resolve) => (letIn = resolve)))
  engine.join(entry).catch(() => {})
  await vi.advanceTimersByTimeAsync(10)
  await engine.leave()
  expect(stay.end).toHaveBeenCalledOnce()
  letIn()
  await vi.advanceTimersByTimeAsync(10)
  // The first end came with the leaving, before the vendor had let anyone in. Being let in
  // afterwards needs another.
  expect(stay.end).toHaveBeenCalledTimes(2)
})

test('what the vendor tells comes once, and not after the end', async () => {
  const { engine, told, vendor, opened } = makeEngine()
  await engine.join(entry)
  // Everything is said twice, yet may be heard only once.
  for (const _ of [1, 2]) {
    vendor().personCame('27')
    vendor().picture('27', true)
    vendor().connection('lost')
  }
  vendor().connection('back')
  vendor().personWent('27', 'left')
  vendor().connection('ended', 'ERROR')
  vendor().connection('ended', 'ERROR')
  vendor().personCame('27')
  // The picture goes before its person does, though the vendor never said so, and the arrival
  // after the end is missing.
  expect(told).toEqual([
    ['personCame', '27'],
    ['picture', '27', true],
    ['connection', 'lost'],
    ['connection', 'back'],
    ['picture', '27', false],
    ['personWent', '27', 'left'],
    ['connection', 'ended', 'ERROR'],
  ])
  expect(opened[0].readyState).toBe('ended')
})

test('a camera that was switched without a network is sent once there is one', async () => {
  const { engine, stay, vendor } = makeEngine()
  await engine.join(entry)
  vendor().connection('lost')
  // Only the first sending fails; the second, after the network is back, must come from the engine
  // without a new wish.
  stay.send.mockRejectedValueOnce(new Error('no network'))
  await engine.setCamera(true)
  await vi.advanceTimersByTimeAsync(0)
  vendor().connection('back')
  await vi.advanceTimersByTimeAsync(0)
  expect(stay.send.mock.calls).toEqual([['camera'], ['camera']])
})

test('a microphone that was taken away is opened anew, as muted as before; without one that is told', async () => {
  const { engine, stay, opened, told, open, own } = makeEngine()
  await engine.join(entry)
  await engine.setMicrophone(false)
  opened[0].muted = true
  opened[0].onmute()
  // Within this time the muted track must have been given up and another opened, including the 5
  // ms that opening takes.
  await vi.advanceTimersByTimeAsync(3010)
  expect(opened).toMatchObject([{ readyState: 'ended' }, { readyState: 'live', enabled: false }])
  expect([own().microphone, stay.send.mock.calls]).toEqual([opened[1], [['microphone']]])

  // From here on there is no microphone to be had, so the loss of the second one has to be told.
  open.mockResolvedValue(null)
  opened[1].onended()
  await vi.advanceTimersByTimeAsync(0)
  expect(told).toEqual([['deviceLost', 'microphone']])
  expect(await engine.setMicrophone(true)).toBe(false)
})

test('where a phone has an earpiece one hears by it, and the microphone goes with it', async () => {
  const { engine, opened, open, own } = makeEngine()
  await engine.join(entry)
  for (const isOn of [false, true, true]) expect(await engine.setLoudspeaker(isOn)).toBe(isOn)
  // The join opens the usual microphone, "ear" follows with the loudspeaker off, and the usual one
  // returns with it on. Asking for the loudspeaker a second time opens nothing.
  expect(open.mock.calls).toEqual([[undefined], ['ear'], [undefined]])
  expect(opened.map(({ readyState }) => readyState)).toEqual(['ended', 'ended', 'live'])
  expect(own().volume).toBe(1)
})

test('a muted microphone is never given away by itself: whoever gets it would switch it on', () => {
  const mixed = new Track()
  const node = { connect() {}, disconnect() {}, stream: { getAudioTracks: () => [mixed] } }
  // `resume` never resolves here, so the mixer must give its track without waiting for the
  // context.
  const context = { createMediaStreamDestination: () => node, createMediaStreamSource: () => node, resume: forEver }
  // An arrow function could not be called with `new`; this one can, and the object it returns
  // becomes the result.
  vi.stubGlobal('AudioContext', function AudioContext() {
    return context
  })
  const own = { microphone: new Track(), sounds: null, camera: null, volume: 1 }
  const mixer = new Mixer()
  const mix = () => mixer.mix(own as never)
  expect(mix()).toBe(own.microphone)
  own.microphone.enabled = false
  expect(mix()).toBe(mixed)
  own.microphone.enabled = true
  // Once mixed, it stays mixed, even when the microphone is on again.
  expect(mix()).toBe(mixed)
})
