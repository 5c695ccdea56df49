import { randomUUID } from 'node:crypto'
import type { Reach } from '../engine/subject'
import type { Person, World } from '../engine/world'
import { hasNextMinute, takeMinute } from '../orders/minutes'
import { type Line, lines } from './lines'
import type { Move } from './rooms'

declare module '../engine/world' {
  interface World {
    /** Every call since the world began, by its room. */
    calls: Record<string, PhoneCall>
    /** How long a paid minute lasts. */
    minute_ms: number
    /** So long it rings. */
    ring_ms: number
    /** So long a place in a call is kept for somebody without a network. */
    away_ms: number
  }
}

export interface PhoneCall {
  channel: string
  line: Line
  isVideo: boolean
  caller: number
  callee: number
  /** What it is paid by; empty where nobody pays. */
  order_id: string
  state: 'ringing' | 'answered' | 'over'
  /** Who is in the room. Whoever is away has no network. */
  present: Record<number, 'here' | 'away'>
  isMinuteRunning?: boolean
  /** What the listener was doing before. */
  statusBefore?: NonNullable<Person['listener']>['status']
}

const SIGNAL_MS = 3000
/** The way into the room may lead past questions for permissions. */
const ENTER_MS = 45_000
const RETURN_MS = 5000
const IN_CALL = 3

export const callsOf = ({ calls }: World, id: number) =>
  Object.values(calls).filter(({ caller, callee }) => caller === id || callee === id)

export const isBusy = (world: World, id: number) => callsOf(world, id).some(({ state }) => state !== 'over')

export const otherIn = ({ caller, callee }: PhoneCall, id: number) => (id === caller ? callee : caller)

export function startCall(reach: Reach, about: Pick<PhoneCall, 'line' | 'isVideo' | 'caller' | 'callee' | 'order_id'>) {
  const channel = `call-${randomUUID()}`
  const call: PhoneCall = { ...about, channel, state: 'ringing', present: {} }
  reach.world.calls[channel] = call
  ring(reach, call)
  return call
}

function ring(reach: Reach, call: PhoneCall, since = 0) {
  if (call.state !== 'ringing') return
  if (since >= reach.world.ring_ms)
    return endCall(reach, call, { [call.caller]: '无人应答，通话结束', [call.callee]: '对方已取消，通话结束' })
  reach.send(call.callee, { type: lines[call.line].called })
  reach.after(SIGNAL_MS, () => ring(reach, call, since + SIGNAL_MS))
}

export function answerCall(reach: Reach, call: PhoneCall) {
  call.state = 'answered'
  for (const { listener } of membersOf(reach.world, call)) {
    if (!listener) continue
    call.statusBefore = listener.status
    listener.status = IN_CALL
  }
  reach.after(ENTER_MS, () => {
    const missing = [call.caller, call.callee].find((id) => !call.present[id])
    if (missing) endCall(reach, call, { [otherIn(call, missing)]: '对方未能接通，通话结束' })
  })
}

/** `reasons`: what is told to whom. */
export function endCall(reach: Reach, call: PhoneCall, reasons: Record<number, string>) {
  if (call.state === 'over') return
  call.state = 'over'
  for (const { listener } of membersOf(reach.world, call))
    if (listener?.status === IN_CALL) listener.status = call.statusBefore ?? 1
  for (const [id, msg] of Object.entries(reasons)) reach.send(Number(id), { type: lines[call.line].cancelled, msg })
}

/** Somebody has come into the room of a call, or is there no more. */
export function followRoom(reach: Reach, { room, person, state }: Move) {
  const call = reach.world.calls[room]
  const id = Number(person)
  if (!call || (id !== call.caller && id !== call.callee)) return
  if (state === 'here' || state === 'away') {
    call.present[id] = state
    return talk(reach, call)
  }
  delete call.present[id]
  const why = state === 'lost' ? '对方网络已断开，通话结束' : '对方已离开，通话结束'
  reach.after(RETURN_MS, () => {
    if (!call.present[id]) endCall(reach, call, { [otherIn(call, id)]: why })
  })
}

/** A minute is paid as it begins, and none begins unless both hear each other. */
function talk(reach: Reach, call: PhoneCall) {
  const { world, send, after } = reach
  const isHeard = [call.caller, call.callee].every((id) => call.present[id] === 'here')
  const order = world.orders[call.order_id]
  if (call.state !== 'answered' || call.isMinuteRunning || !isHeard || !order) return
  if (!takeMinute(world, order))
    return endCall(reach, call, {
      [order.by]: order.minute_price ? '余额不足，通话结束' : '通话时长已用完，通话结束',
      [order.listener]: '对方的通话时长已用完，通话结束',
    })
  call.isMinuteRunning = true
  // Its sound goes into the call: who pays is told, the other hears it.
  if (!hasNextMinute(world, order)) send(order.by, { type: lines[call.line].lastMinute })
  after(world.minute_ms, () => {
    call.isMinuteRunning = false
    talk(reach, call)
  })
}

const membersOf = ({ people }: World, { caller, callee }: PhoneCall) => [people[caller], people[callee]]
