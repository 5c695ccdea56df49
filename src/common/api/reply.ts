/** What the service answers to every request. `code` 1 is success. */
export interface Reply<Data = unknown> {
  code: number
  msg: string
  data: Data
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

/** Anything else comes from a network that wants a log-in, or from a service that is down. */
export const isReply = (body: unknown): body is Reply => typeof body === 'object' && body !== null && 'code' in body
