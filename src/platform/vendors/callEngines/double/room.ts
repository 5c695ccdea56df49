import type { RoomEntry } from '..'

/** What windows send each other. `to` is left out when it is for all. */
export type Frame =
  | { type: 'offer' | 'answer'; description: RTCSessionDescriptionInit; isSeen: boolean }
  | { type: 'picture'; isSeen: boolean }
  | { type: 'message'; text: string }

export type Received = (Frame | { type: 'went'; why: 'left' | 'lost' }) & { from: string }

/** How a room is left: by a person, or by a phone that has lost its network and keeps its place for a while. */
export const LEFT = 1000
export const NO_NETWORK = 4000
/** How the room ends it: the same person came in by another window. */
export const REPLACED = 4001

export interface Room {
  /** Those who were there before. */
  people: string[]
  send(frame: Frame & { to?: string }): void
  leave(code: typeof LEFT | typeof NO_NETWORK): void
}

/** Rejects when there is no way in. `onEnd` is for ends that the window did not ask for. */
export function enterRoom(
  { room, id }: Pick<RoomEntry, 'room' | 'id'>,
  onFrame: (frame: Received) => void,
  onEnd: (code: number) => void,
): Promise<Room> {
  const address = `${location.origin.replace('http', 'ws')}/rooms/${encodeURIComponent(room)}?person=${encodeURIComponent(id)}`
  const socket = new WebSocket(address)
  return new Promise((resolve, reject) => {
    socket.onmessage = ({ data }) => {
      const frame = JSON.parse(data)
      if (frame.type !== 'entered') return onFrame(frame)
      socket.onclose = ({ code }) => onEnd(code)
      resolve({
        people: frame.people,
        send: (frame) => socket.send(JSON.stringify(frame)),
        leave(code) {
          socket.onclose = socket.onmessage = null
          socket.close(code)
        },
      })
    }
    socket.onclose = () => reject(new Error('There is no way into the room'))
  })
}
