import type { Server } from 'node:http'
import { type WebSocket, WebSocketServer } from 'ws'

/** So long the place of somebody without a network is kept. */
const PATIENCE_MS = 40_000

/** A window that has lost its network closes with this code; whoever closes otherwise has left. */
const NO_NETWORK = 4000
/** The same person has come in by another window. */
const REPLACED = 4001

interface Seat {
  socket: WebSocket
  /** Runs while its owner has no network. */
  patience?: NodeJS.Timeout
}

/**
 * Where the windows of a call find each other: whoever enters hears who is there, and what one sends reaches the others.
 * Sound and pictures go from window to window. A name is all that a room needs.
 */
export class Rooms {
  private readonly rooms = new Map<string, Map<string, Seat>>()
  private readonly door = new WebSocketServer({ noServer: true })

  constructor(server: Server) {
    server.on('upgrade', (request, connection, head) => {
      const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
      const person = searchParams.get('person')
      if (!pathname.startsWith('/rooms/') || !person) return
      this.door.handleUpgrade(request, connection, head, (socket) => this.enter(pathname, person, socket))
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
    const leave = (why: string) => {
      if (room.get(person)?.socket !== socket) return
      room.delete(person)
      if (!room.size) this.rooms.delete(name)
      for (const [, seat] of others()) tell(seat, { type: 'went', from: person, why })
    }

    socket.on('message', (data) => {
      const { to, ...frame } = JSON.parse(String(data))
      for (const [other, seat] of others()) if (!to || to === other) tell(seat, { ...frame, from: person })
    })
    socket.on('error', () => socket.terminate())
    socket.on('close', (code) => {
      const seat = room.get(person)
      if (code !== NO_NETWORK || seat?.socket !== socket) return leave('left')
      seat.patience = setTimeout(leave, PATIENCE_MS, 'lost')
    })
    tell({ socket }, { type: 'entered', people: others().map(([other]) => other) })
  }
}

const tell = ({ socket }: Seat, frame: object) => socket.send(JSON.stringify(frame))
