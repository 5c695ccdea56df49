/** What the service answers to every request. `code` 1 is success. */
export interface Reply<Data = unknown> {
  code: number
  msg: string
  data: Data
}

/** What a request resolves to: the reply, or something falsy when the client has dealt with the outcome. */
export type Answer<Data = unknown> = Reply<Data> | false | undefined
