import type { Server } from 'node:http'
import { type WebSocket, WebSocketServer } from 'ws'

/** A window that has lost its network closes with this code; whoever closes otherwise has left. */
const NO_NETWORK = 4000
/** The same person has come in by another window. */
const REPLACED = 4001

interface Seat {
  socket: WebSocket
  /** Runs while its owner has no network. */
  patience?: NodeJS.Timeout
}

/** Somebody comes, loses the network, or is out: for good, or because the network stayed away. */
export interface Move {
  room: string
  person: string
  state: 'here' | 'away' | 'left' | 'lost'
}

interface Landlord {
  follow(move: Move): void
  /** So long the place of somebody without a network is kept. */
  patience(): number
}

/**
 * Where the windows of a call find each other: whoever enters hears who is there, and what one sends reaches the others.
 * Sound and pictures go from window to window. A name is all that a room needs.
 */
export class Rooms {
  private readonly rooms = new Map<string, Map<string, Seat>>()
  private readonly door = new WebSocketServer({ noServer: true })

  constructor(
    server: Server,
    private readonly landlord: Landlord,
  ) {
    server.on('upgrade', (request, connection, head) => {
      const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
      const [, place, room] = pathname.split('/')
      const person = searchParams.get('person')
      if (place !== 'rooms' || !room || !person) return
      this.door.handleUpgrade(request, connection, head, (socket) =>
        this.enter(decodeURIComponent(room), person, socket),
      )
    })
  }

  close() {
    for (const socket of this.door.clients) socket.terminate()
  }

  private enter(name: string, person: string, socket: WebSocket) {
    const room = this.rooms.get(name) ?? new Map<string, Seat>()
    this.rooms.set(name, room)
    const before = room.get(person)
    clearTimeout(before?.patience)
    room.set(person, { socket })
    before?.socket.close(REPLACED)

    const others = () => [...room].filter(([other]) => other !== person)
    const leave = (why: 'left' | 'lost') => {
      if (room.get(person)?.socket !== socket) return
      room.delete(person)
      if (!room.size) this.rooms.delete(name)
      for (const [, seat] of others()) tell(seat, { type: 'went', from: person, why })
      this.landlord.follow({ room: name, person, state: why })
    }

    socket.on('message', (data) => {
      const { to, ...frame } = JSON.parse(String(data))
      for (const [other, seat] of others()) if (!to || to === other) tell(seat, { ...frame, from: person })
    })
    socket.on('error', () => socket.terminate())
    socket.on('close', (code) => {
      const seat = room.get(person)
      if (code !== NO_NETWORK || seat?.socket !== socket) return leave('left')
      seat.patience = setTimeout(leave, this.landlord.patience(), 'lost')
      this.landlord.follow({ room: name, person, state: 'away' })
    })
    tell({ socket }, { type: 'entered', people: others().map(([other]) => other) })
    this.landlord.follow({ room: name, person, state: 'here' })
  }
}

const tell = ({ socket }: Seat, frame: object) => socket.send(JSON.stringify(frame))
