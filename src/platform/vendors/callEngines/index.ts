import { createPort, unavailable } from '@/platform/port'

export type CallVendor = 'netease' | 'qiniu' | 'tencent'

/** What carries the sound and the pictures of a call. */
export interface CallEngines {
  isAvailable(vendor: CallVendor): Promise<boolean>
  /** Fetches what is large, while it still rings. */
  prepare(vendor: CallVendor): Promise<unknown>
  /** `settings`: the account, and the quality of sound and pictures, by the vendor's own names. */
  create(vendor: CallVendor, settings: object, listeners: CallListeners): Promise<CallEngine | undefined>
}

/** Serves one call. Whatever comes after its end does nothing, so that it may be ended by anybody, in any order. */
export interface CallEngine {
  /**
   * Resolves in the room: to true when the others hear one, to false when there is no microphone.
   * Rejects when there is no way in, and when one has left before; with a `TimeoutError` when there is no answer at all.
   */
  join(entry: RoomEntry): Promise<boolean>
  leave(): Promise<void>
  /** Leaves, and lets go of microphone, camera and sounds. */
  destroy(): Promise<void>

  // Each resolves to what is the case then, whatever was asked for. They work before the join too.
  setMicrophone(isOn: boolean): Promise<boolean>
  /** False: the earpiece. */
  setLoudspeaker(isOn: boolean): Promise<boolean>
  /** Before the join it is a preview, which nobody else sees. */
  setCamera(isOn: boolean): Promise<boolean>
  setFrontCamera(isFront: boolean): Promise<boolean>

  /** Draws somebody's picture, or without a name one's own, into an element from now on, and nowhere else. */
  draw(place: Element, person?: string): void

  /** Plays a sound once, here and into the call. Also before any join. */
  playSound(address: string): Promise<void>
  stopSounds(): Promise<void>

  /** A short text for one person in the room. */
  sendMessage(text: string, to: string): Promise<void>

  /** Passes the sound of the call on to an address. */
  startRelay(relay: Relay): Promise<void>
  /** Whose sound it carries from now on. */
  changeRelay(id: string, people: string[]): Promise<void>
  stopRelay(id: string): Promise<void>
}

export interface RoomEntry {
  room: string
  token: string
  /** One's own id in the room. */
  id: string
  isVideo: boolean
}

export interface Relay {
  id: string
  address: string
  /** Size, background and the like, by the vendor's own names. */
  settings: object
}

/** From 1, very good, to 6, no network; 0 is unknown. */
export type Quality = 0 | 1 | 2 | 3 | 4 | 5 | 6

/** What the engine tells. Buttons and texts follow it, never the tap. */
export interface CallListeners {
  /**
   * `lost`: the engine tries to come back by itself. `ended`: it does not any more; the reason is `ERROR` when the
   * network was to blame, else the vendor's own.
   */
  connection(state: 'lost' | 'back' | 'ended', reason?: string | number): void
  /** After the join it also names those who were there before. */
  personCame(person: string): void
  /** `lost`: they had no network for too long. */
  personWent(person: string, why: 'left' | 'lost'): void
  picture(person: string, isOn: boolean): void
  /** One's own has been taken away, and cannot be opened anew. */
  deviceLost(kind: 'microphone' | 'camera'): void
  /** What each sends and receives, every few seconds. */
  quality(people: { person: string; sending: Quality; receiving: Quality }[]): void
  sound(state: 'started' | 'ended' | 'failed'): void
  message(text: string, from: string): void
  relay(id: string, state: 'started' | 'changed' | 'stopped' | 'failed'): void
  /** Everything else, for the log, by the vendor's own name. */
  note(name: string, data?: unknown): void
}

export const callEngines = createPort<CallEngines>({
  isAvailable: async () => false,
  prepare: unavailable,
  create: unavailable,
})
