/*
 * Accepts web sockets on the local host, ties them to people and relays chat frames between them.
 * A new connection is told its `client_id` and has to return it in a `bind` frame, with a token
 * that `Sessions` knows. Until then its `id` is 0 and its chat frames go nowhere. Sending and
 * dropping look people up by that `id`, so one person can have several connections, and binding or
 * unbinding only changes the record, not the socket.
 */
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { type WebSocket, WebSocketServer } from 'ws'
import type { Sessions } from './sessions'

const BEAT_MS = 6000
const MISSED_BEATS = 3
const KICKED_OUT = '您的账号已在其他设备登录，如非本人操作，请尽快修改密码'

interface Connection {
  client_id: string
  socket: WebSocket
  /** 0 until the connection is bound. */
  id: number
  token: string
}

type Frame = Record<string, unknown> & { type?: string }

/** The web socket: it carries signals between the people who are connected. */
export class Sockets {
  /** How long a close that the app asks for stays unconfirmed. */
  closingMs = 0
  refuses = false
  attempts = 0
  /**
   * Whatever came in, in order of arrival: parsed frames as objects, the rest as raw text.
   */
  readonly frames: unknown[] = []
  private readonly connections = new Set<Connection>()
  private readonly server: WebSocketServer

  private constructor(
    private readonly sessions: Sessions,
    port: number,
  ) {
    this.server = new WebSocketServer({ port, host: '127.0.0.1', verifyClient: () => this.admits() })
    this.server.on('connection', (socket) => this.welcome(socket))
  }

  static async listen(sessions: Sessions, port: number): Promise<Sockets> {
    const sockets = new Sockets(sessions, port)
    // Before this event the server has no address, and `port` could not be read.
    await once(sockets.server, 'listening')
    return sockets
  }

  get port(): number {
    return (this.server.address() as AddressInfo).port
  }

  get open() {
    return [...this.connections].map(({ id, client_id }) => ({ id, client_id }))
  }

  /** A text goes out as it is. */
  send(to: number, frame: object | string) {
    const text = typeof frame === 'string' ? frame : JSON.stringify(frame)
    for (const { socket } of this.of(to)) socket.send(text)
  }

  reaches = (id: number): boolean => this.of(id).length > 0

  /** Tells those who still hold this token that it has ended; nothing else reaches them from now on. */
  kickOut(token: string) {
    // The sockets stay open. Once unbound, they are no longer found by `send`, and their own chat
    // frames are not relayed either.
    for (const connection of this.connections) {
      if (connection.token !== token) continue
      tell(connection, { type: 'kick_out', msg: KICKED_OUT })
      unbind(connection)
    }
  }

  drop(id: number | true) {
    for (const connection of id === true ? this.connections : this.of(id)) {
      connection.socket.terminate()
      // Taken out at once, so that `open` and `reaches` are right before the close event arrives.
      this.connections.delete(connection)
    }
  }

  close() {
    this.drop(true)
    this.server.close()
  }

  private admits(): boolean {
    // Refused attempts count too.
    this.attempts++
    return !this.refuses
  }

  private of(id: number) {
    return [...this.connections].filter((connection) => connection.id === id)
  }

  private welcome(socket: WebSocket) {
    const connection: Connection = { client_id: randomUUID().replaceAll('-', ''), socket, id: 0, token: '' }
    // 6000 ms times 3: a connection is cut after 18 seconds without a `bind` or `beat`. Chat
    // frames do not extend its time.
    const silence = setTimeout(() => socket.terminate(), BEAT_MS * MISSED_BEATS)
    this.connections.add(connection)
    this.confirmLate(socket)
    socket.on('message', (data) => {
      const frame = parse(String(data))
      this.frames.push(frame ?? String(data))
      if (frame?.type === 'bind' || frame?.type === 'beat') silence.refresh()
      if (frame) this.receive(connection, frame)
    })
    socket.on('error', () => socket.terminate())
    socket.on('close', () => {
      clearTimeout(silence)
      this.connections.delete(connection)
    })
    tell(connection, { type: 'init', client_id: connection.client_id })
  }

  private receive(connection: Connection, frame: Frame) {
    if (frame.type === 'bind') this.bind(connection, frame)
    if (connection.id && relayed.has(String(frame.type))) {
      // From person 7, `{ type: 'text', fid: 15, text: 'hi' }` reaches 15 as `{ type: 'text', fid:
      // 15, msg: 'hi', tid: 7 }`. `tid` comes last, so a sender's own `tid` cannot take the place
      // of the bound `id`.
      const { text, ...rest } = frame
      this.send(Number(frame.fid), { ...rest, msg: text, tid: connection.id })
    }
  }

  private bind(connection: Connection, { uid, client_id, token }: Frame) {
    const owner = this.sessions.owner(String(token))
    // Has to stand before the check of the owner: a replaced token has no owner any more and would
    // get `bind_error` instead of the notice.
    if (this.sessions.isReplaced(String(token))) return tell(connection, { type: 'kick_out', msg: KICKED_OUT })
    if (!owner || owner !== Number(uid) || client_id !== connection.client_id) {
      unbind(connection)
      return tell(connection, { type: 'bind_error', client_id: connection.client_id })
    }
    Object.assign(connection, { id: owner, token })
  }

  /** The answer to a close comes from the library at once; this holds it back. */
  private confirmLate(socket: WebSocket) {
    // Taken before `close` is overwritten, or the new one would call itself without end.
    const close = socket.close.bind(socket)
    socket.close = (...reason) => {
      if (this.closingMs) setTimeout(() => close(...reason), this.closingMs)
      else close(...reason)
    }
  }
}

/** Chat frames that one app sends to another. */
const relayed = new Set(['text', 'img', 'voice', 'order'])

const tell = ({ socket }: Connection, frame: Frame) => socket.send(JSON.stringify(frame))
const unbind = (connection: Connection) => Object.assign(connection, { id: 0, token: '' })

function parse(text: string): Frame | undefined {
  try {
    const frame = JSON.parse(text)
    return typeof frame === 'object' && frame !== null ? frame : undefined
  } catch {
    return undefined
  }
}
