import type { CallListeners, Relay, RoomEntry } from '..'
import type { Screens } from './screens'

/** What one sends, and how one wants to hear. It changes during a stay; a track that is missing is null. */
export interface Own {
  microphone: MediaStreamTrack | null
  /** What is played into the call, while something is. */
  sounds: MediaStreamTrack | null
  camera: MediaStreamTrack | null
  /** Of what one hears, from 0 to 1. */
  volume: number
}

export type Track = 'microphone' | 'sounds' | 'camera'

/** One's time in a room, from the join to the end. What carries it is the vendor's; all else is the engine's. */
export interface Stay {
  /** Resolves in the room. Rejects when there is no way in. */
  begin(): Promise<void>
  /** Comes once more when the begin has succeeded only afterwards. */
  end(): unknown
  /** One's own track of this kind has changed. */
  send(kind: Track): Promise<unknown>
  adjustVolume(): void
  sendMessage(text: string, to: string): unknown

  /** Only some vendors pass a call on. */
  startRelay?(relay: Relay): Promise<unknown>
  changeRelay?(id: string, people: string[]): Promise<unknown>
  stopRelay?(id: string): Promise<unknown>
}

export interface Surroundings {
  entry: RoomEntry
  own: Own
  /** Where the pictures of others go. */
  screens: Screens
  listeners: CallListeners
}

export interface Devices {
  /** Nothing when there is none, or when the person has not allowed it. Without an id it is the phone's choice. */
  openMicrophone(id?: string): Promise<MediaStreamTrack | null>
  openCamera(isFront: boolean): Promise<MediaStreamTrack | null>
  /** The microphone with which a phone plays into one's ear. Nothing where there is none. */
  findEarpiece(): Promise<string | undefined>
}
