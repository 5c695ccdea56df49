import type { ServerResponse } from 'node:http'
import type { Reply } from '@/common/api/reply'
import type { Payment } from '../payments'
import type { Review } from '../reviews'
import type { Received } from './http'
import type { Service } from './service'
import type { Person, World } from './world'

/** One subject of the service, named after its folder, where all that belongs to it stands. */
export interface Subject {
  /** What it answers, by path under `/api/v1/`. */
  paths?: Record<string, Handler>
  /** Its part of the world, before anybody is there. */
  tables?: () => Partial<World>
  /** Who and what is there at the start. All tables stand by then. */
  cast?: (world: World) => void
  /** What it adds to a scene. Several subjects can add to the same one. */
  scenes?: Record<string, (world: World) => void>
  /** What comes of a decided review, by its kind. */
  reviews?: Record<string, (reach: Reach, review: Review) => void>
  /** What comes of a payment made outside the app, by its kind. */
  payments?: Record<string, (reach: Reach, payment: Payment) => void>
  /** What one can ask of it from outside: `POST /control/NAME`. */
  controls?: Record<string, Control>
  /** What answers under an address of its own, by the address's first part: websites of others that it plays. */
  sites?: Record<string, Site>
}

type Handler = (call: Call) => Answer
type Answer = Reply | Promise<Reply>
// biome-ignore lint/suspicious/noExplicitAny: every control reads fields of its own
export type Control = (service: Service, fields: any) => object
export type Site = (service: Service, request: Received, response: ServerResponse) => unknown

export interface Reach {
  world: World
  /** Pushes a frame to all connections of a person. */
  send(to: number, frame: object): void
  /** Whether frames reach a person now. */
  isOnline(id: number): boolean
  /**
   * Does something later, unless a scene or the end of the service comes first.
   * It cannot be taken back: what has become superfluous must see that by itself.
   */
  after(ms: number, act: () => void): void
}

export interface Call extends Reach {
  /** What the body, the form or the query holds. It is outside input: nothing about it is certain. */
  // biome-ignore lint/suspicious/noExplicitAny: every path reads fields of its own
  fields: Record<string, any>
  /** The person whose token came with the request. */
  me?: Person
  file?: Upload
  /** Gives the person a new token and ends the earlier one, with a notice on its connections. */
  signIn(person: Person): string
  /** Ends the token that came with the request. */
  signOut(): void
  /** Keeps a file and gives the path under which it is served. */
  keep(file: Upload, directory: string): string
  /** Whether a path or address is that of such a file. */
  isKept(address: string): boolean
  isConnected(clientId: string): boolean
  /** Where the request found this service: what it links to stands there too. */
  origin: string
}

/** From somebody who is signed in. */
export type Signed = Call & { me: Person }

export interface Upload {
  name: string
  type: string
  bytes: Buffer
}

export const done = (data: unknown = {}, msg = ''): Reply => ({ code: 1, msg, data })
export const refuse = (msg: string, code = 0, data: unknown = {}): Reply => ({ code, msg, data })

/** For what belongs to one account: without a token the app asks for a log-in. */
export function signedIn(handler: (call: Signed) => Answer): Handler {
  return (call) => (call.me ? handler({ ...call, me: call.me }) : refuse('请先登录', 401))
}

export const forListeners = (handler: (call: Signed) => Answer) =>
  signedIn((call) => (call.me.listener ? handler(call) : refuse('只有倾听师可以使用')))

/** For what concerns one thing. Where `find` gives none, since it has gone or is not theirs, they are told `missing`. */
export const concerning =
  <Thing>(find: (call: Signed) => Thing | undefined, missing: string) =>
  (handler: (call: Signed, thing: Thing) => Answer) =>
    signedIn((call) => {
      const thing = find(call)
      return thing ? handler(call, thing) : refuse(missing)
    })
