import { vi } from 'vitest'
import type { CallRoom } from '@/common/callRecords'
import type { PagePath } from '@/common/routes'
import { fakeService, openPageWith, settled, signIn } from '@/common/testing'
import { plugIn } from '@/platform/port'
import { type CallEngine, type CallListeners, callEngines } from '@/platform/vendors/callEngines'
import type { CallLine } from './lines/line'
import { keepCall } from './records'
import { useCall } from './talk/useCall'

const room: CallRoom = {
  token: 'secret',
  channelName: 'r1',
  myUid: 15,
  type: 0,
  callUser: { id: 27, nickname: '知夏', headimg: '', identity_id: 1 },
  order_duration: 0,
  order_data: { order_type: 1, order_duration: 0, original_order_duration: 0 },
  url: '',
}

/** Does all that it is asked for. `tell` says what it would say during a call. */
function plugInEngine() {
  const engine = {
    join: vi.fn<CallEngine['join']>(async () => true),
    leave: vi.fn(async () => {}),
    destroy: vi.fn(async () => {}),
    setMicrophone: vi.fn(async (isOn: boolean) => isOn),
    setLoudspeaker: vi.fn(async (isOn: boolean) => isOn),
    setCamera: vi.fn(async (isOn: boolean) => isOn),
    setFrontCamera: vi.fn(async (isFront: boolean) => isFront),
    draw: vi.fn(),
    playSound: vi.fn(async () => {}),
    stopSounds: vi.fn(async () => {}),
    sendMessage: vi.fn(async () => {}),
    startRelay: vi.fn(async () => {}),
    changeRelay: vi.fn(async () => {}),
    stopRelay: vi.fn(async () => {}),
  }
  const side = { tell: {} as CallListeners, engine, isReady: Promise.resolve() }
  plugIn(callEngines, async () => ({
    isAvailable: async () => true,
    prepare: async () => {},
    async create(_vendor, _settings, listeners) {
      side.tell = listeners
      await side.isReady
      return engine
    },
  }))
  return side
}

interface Options {
  isCallee?: boolean
  record?: Partial<CallRoom>
  answers?: Parameters<typeof fakeService>[0]
  /** Before that there is no engine. */
  isReady?: Promise<void>
}

/** The page of a call that has just been placed, or comes in. Time stands still. */
export const openCall = (path: PagePath, line: CallLine, options?: Options) =>
  openCallWith(path, line, () => useCall(line), options)

/** The same with a view of its own. */
export async function openCallWith<Call>(
  path: PagePath,
  line: CallLine,
  begin: () => Call,
  { isCallee, record, answers, isReady }: Options = {},
) {
  signIn()
  vi.useFakeTimers()
  const side = plugInEngine()
  if (isReady) side.isReady = isReady
  const service = fakeService(answers)
  keepCall(line.vendor, { ...room, ...record }, isCallee)
  // Whoever is called rings first, also on a page that says nothing of it: a link may have led there.
  const opening = openPageWith(path, begin)
  await settled(0)
  return { ...service, ...side, side, call: await opening }
}
