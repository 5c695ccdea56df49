import type { FrameEvents } from '@/common/events'
import type { CallEngine, CallListeners, CallVendor } from '@/platform/vendors/callEngines'

/** What sets one way of calling apart from the others. All else is the same on every call page. */
export interface CallLine {
  vendor: CallVendor
  isVideo?: boolean
  /** The account at the vendor and the quality of sound and pictures, by the vendor's own names. */
  settings: object
  /** What the service tells during a call. */
  cancelled: SignalOf<'call_cancel'>
  lastMinute: SignalOf<'last_minute'>

  /** From the page's first picture to the caller's join, and from the answer to that of the callee. */
  callerWaitsMs: number
  calleeWaitsMs: number
  /** The engine starts with the page: people see themselves before they join the room. */
  startsWithPage?: boolean
  /** In a video call the partner fills the screen from the start; otherwise the own picture does. */
  startsWithOther?: boolean
  /** The caller hears it ring, and can hang up, while the engine still starts; otherwise only afterwards. */
  ringsWhileStarting?: boolean
  /** Where the sound goes after the join, which the service is told. Else it goes to the earpiece, untold. */
  opensWith?: 'loudspeaker' | 'earpiece'
  ringsBackOnIos?: boolean
  /** The clock shows the time that is left to talk, whatever kind the order is. */
  countsDown?: boolean
  /** Told to a person who switches the microphone off too soon. */
  tooSoon: string
  /** The reason of an engine that has been put out of the room because the call is over. */
  removed?: string | number

  /** What else this line does, anew for each call. */
  habits?(call: CallHands): CallHabits
}

type SignalOf<Kind extends string> = Extract<keyof FrameEvents, `${string}_${Kind}`>

/** `personWent` stands in place of what other lines do then; all else comes on top. */
export interface CallHabits extends Partial<Omit<CallListeners, 'quality' | 'sound' | 'note' | 'deviceLost'>> {
  /** The person hangs up: the last chance to tell the partner. */
  farewell?(): unknown
  /** The call is over, whatever has ended it: the last thing to do before the engine goes. */
  leave?(): unknown
}

/** What the habits of a line can reach. All of it does nothing any more once the call is over. */
export interface CallHands {
  isCaller: boolean
  /** Nothing before it has started. */
  engine(): CallEngine | undefined
  log(name: string, ...data: unknown[]): void
  timeout(action: () => void, ms: number): void
  /** The partner has left the room: ends the call in a moment. */
  part(text?: string, ms?: number): void
  /** Ends the call when the service takes it for over, or counts fewer people than `atLeast` in the room. */
  checkRoom(atLeast?: number): void
}
