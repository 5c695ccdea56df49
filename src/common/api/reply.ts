/** What the service answers to every request. `code` 1 is success. */
export interface Reply<Data = unknown> {
  code: number
  msg: string
  data: Data
}

/** `false`, which may be asked for the members of a reply: callers write `reply?.code === 1`. */
type Handled = false & { [Member in keyof Reply]?: undefined }

/** What a request resolves to: the reply, or something falsy when the client has dealt with the outcome. */
export type Answer<Data = unknown> = Reply<Data> | Handled | undefined
