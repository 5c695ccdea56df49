import { getRequest, postRequest, type UploadOptions, uploadRequest } from './client'
import type { Answer } from './reply'

// biome-ignore lint/suspicious/noExplicitAny: most replies have no type until a page reads them
type Loose = any

/** Fields may be left out when none is required. */
type Operation<Fields, Data> = (...fields: {} extends Fields ? [Fields?] : [Fields]) => Promise<Answer<Data>>

const PREFIX = '/api/v1/'

/** A request of the signed-in person. */
export const post =
  <Fields = object, Data = Loose>(path: string): Operation<Fields, Data> =>
  (...[fields]) =>
    postRequest(PREFIX + path, fields as object, true)

/** A request that needs no session, and tells none. */
export const open =
  <Fields = object, Data = Loose>(path: string): Operation<Fields, Data> =>
  (...[fields]) =>
    postRequest(PREFIX + path, fields as object)

/** As `open`, with the fields in the address. */
export const read =
  <Fields = object, Data = Loose>(path: string): Operation<Fields, Data> =>
  (...[fields]) =>
    getRequest(PREFIX + path, fields as object)

export const upload =
  <Data = Loose>(path: string) =>
  (options: UploadOptions): Promise<Answer<Data>> =>
    uploadRequest(PREFIX + path, options, true)
