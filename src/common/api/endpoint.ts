import {
  getRequest,
  type Headers,
  postLargeRequest,
  postRequest,
  postWithHeaders,
  type UploadOptions,
  uploadRequest,
} from './client'
import { send } from './early'
import { type Answer, inShape, toReply } from './reply'
import type { Shape, Shaped } from './shape'

/** Fields may be left out when none is required. Without a shape the reply's data is unknown. */
export type Asked<Fields, S> = {} extends Fields ? [fields?: Fields, shape?: S] : [fields: Fields, shape?: S]

/** A request of the catalogue. Whoever reads its reply says in which shape. */
export interface Operation<Fields = object> {
  <const S extends Shape | undefined = undefined>(...asked: Asked<Fields, S>): Promise<Answer<Shaped<S>>>
  path: string
}

/** What a request sends stands in its row. Without that it sends nothing. */
type NoFields = Record<string, never>

const PREFIX = '/api/v1/'

/** Whether whoever is asking now still wants the answer when it comes. */
let isWanted = () => true

/**
 * Runs `read`, which hears answers only while `isStillWanted`: a later one would take back what has been learnt since, and
 * counts as lost. This holds for what `read` asks before its first `await` has ended, not for what it asks afterwards.
 */
export function hearWhile<Result>(isStillWanted: () => boolean, read: () => Result) {
  const outer = isWanted
  isWanted = isStillWanted
  try {
    return read()
  } finally {
    isWanted = outer
  }
}

/** A request of the signed-in person. */
export const post = <Fields = NoFields>(path: string) => operation<Fields>(path, postRequest, true)

/** As `post`, for pictures that are sent as text: they may take long. */
export const postPicture = (path: string) => operation<{ content: string; directory: string }>(path, postLargeRequest)

/** A request that needs no session, and tells none. */
export const open = <Fields = NoFields>(path: string) => operation<Fields>(path, postRequest)

/** As `open`, with the fields in the address. */
export const read = <Fields = NoFields>(path: string) => operation<Fields>(path, getRequest)

export const upload = (path: string) => operation<UploadOptions>(path, uploadRequest, true)

/** A request with headers of its own, which win over the client's. */
export async function askWith<Fields, const S extends Shape | undefined = undefined>(
  headers: Headers,
  { path }: Operation<Fields>,
  fields: Fields,
  shape?: S,
): Promise<Answer<Shaped<S>>> {
  return inShape(await postWithHeaders(path, fields, headers), shape)
}

/** Whatever comes, the person hears nothing of it: for what nobody waits for. */
export async function askInBackground<Fields, const S extends Shape | undefined = undefined>(
  { path }: Operation<Fields>,
  ...[fields, shape]: Asked<Fields, S>
): Promise<Answer<Shaped<S>>> {
  const heard = await send(path, fields ?? {}).reply.catch(() => undefined)
  return inShape(toReply(heard?.body, heard?.status) ?? null, shape)
}

function operation<Fields>(
  action: string,
  send: (path: string, fields: Fields, withToken?: boolean) => Promise<Answer>,
  withToken?: boolean,
) {
  const path = PREFIX + action
  const ask = async (fields: Fields, shape?: Shape) => {
    const isStillWanted = isWanted
    const reply = await send(path, fields, withToken)
    return isStillWanted() ? inShape(reply, shape) : null
  }
  return Object.assign(ask, { path }) as Operation<Fields>
}
