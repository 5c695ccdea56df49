import type { Reply } from '@/common/api/reply'
import type { Person, World } from './world'

/** One part of the service: what it answers, by path under `/api/v1/`. */
export type Area = Record<string, Handler>
type Handler = (call: Call) => Answer
type Answer = Reply | Promise<Reply>

export interface Call {
  /** What the body, the form or the query holds. It is outside input: nothing about it is certain. */
  // biome-ignore lint/suspicious/noExplicitAny: every area reads fields of its own
  fields: Record<string, any>
  /** The person whose token came with the request. */
  me?: Person
  world: World
  file?: Upload
  /** Pushes a frame to all connections of a person. */
  send(to: number, frame: object): void
  /** Gives the person a new token and ends the earlier one, with a notice on its connections. */
  signIn(person: Person): string
  /** Ends the token that came with the request. */
  signOut(): void
  /** Keeps a file and gives the path under which it is served. */
  keep(file: Upload, directory: string): string
  isConnected(clientId: string): boolean
}

export interface Upload {
  name: string
  type: string
  bytes: Buffer
}

export const done = (data: unknown = {}, msg = ''): Reply => ({ code: 1, msg, data })
export const refuse = (msg: string, code = 0, data: unknown = {}): Reply => ({ code, msg, data })

/** For what belongs to one account: without a token the app asks for a log-in. */
export function signedIn(handler: (call: Call & { me: Person }) => Answer): Handler {
  return (call) => (call.me ? handler({ ...call, me: call.me }) : refuse('请先登录', 401))
}
