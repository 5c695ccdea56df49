/** Members that any frame from the service may carry beside its `type`. */
export interface IncomingFrame {
  type: string
  client_id?: string
  msg?: string
  tid?: number | string
  fid?: number | string
  push_mid?: number | string
  chat_id?: number | string
  voice_time?: number
  typed?: number
}
