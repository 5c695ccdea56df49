import { readAs, type Shape, type Shaped, shape } from './shape'

/** What the service answers to every request. `code` 1 is success. */
export interface Reply<Data = unknown> {
  code: number
  msg: string
  /** A success has it, a refusal seldom: ask for the member that you need. */
  data?: Data
}

/** `false`, which may be asked for the members of a reply: callers write `reply?.code === 1`. */
type Settled = false & { [Member in keyof Reply]?: undefined }

/**
 * What a request resolves to: the reply, or something falsy when there is nothing left to do with it.
 * - `false`: the service has answered, and the client has dealt with it: refused, session ended …
 * - `null`: nothing was heard. The request may have been carried out all the same: whoever pays or changes something
 *   finds that out before asking again.
 */
export type Answer<Data = unknown> = Reply<Data> | Settled | null

const envelope = shape({ code: 'id' })

/**
 * Nothing when the body has no code: it comes from a network that wants a log-in, or from a service that is down. A status
 * such as 402 may only repeat the code.
 */
export const toReply = (body: unknown, status = 200) =>
  isDown(status) ? undefined : (readAs(envelope, body) as Reply | undefined)

const isDown = (status: number) => status === 404 || (status >= 500 && status !== 501)

/**
 * A success that lacks what the caller reads counts as not heard; a list that it leaves out is empty. A refusal has data
 * only where it brings some: whoever asks for them learns that they did not come, and not that there are none.
 */
export function inShape<S extends Shape | undefined>(reply: Answer, expected: S | undefined): Answer<Shaped<S>> {
  if (!reply || !expected) return reply as Answer<Shaped<S>>
  const isAccepted = reply.code === 1
  const sent = isAccepted ? withLists(expected, reply.data) : reply.data
  const data = isAccepted || holdsAnything(sent) ? readAs(expected, sent ?? {}) : undefined
  return data === undefined && isAccepted ? null : { ...reply, data: data as Shaped<S> }
}

/** What comes page by page. Any other list that is missing, such as prices or what a form keeps, is unknown. */
const PAGED = /^list(_data)?$/

/** Whoever has nothing yet may get an empty text or record in place of a list, or none at all. */
function withLists(expected: Shape, data: unknown): unknown {
  if (Array.isArray(expected)) return holdsAnything(data) ? data : []
  if (typeof expected === 'string') return data
  // Some changes are answered with a text or a number: that is a record without members.
  const sent: Record<string, unknown> = typeof data === 'object' ? { ...data } : {}
  for (const [name, shape] of Object.entries(expected)) if (PAGED.test(name)) sent[name] = withLists(shape, sent[name])
  return sent
}

export const holdsAnything = (data: unknown) =>
  typeof data === 'object' && data !== null && Object.keys(data).length > 0
