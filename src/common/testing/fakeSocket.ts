/** The service's end of a connection. */
export class FakeSocket {
  static all: FakeSocket[] = []
  static OPEN = 1
  readyState = 0
  sent: { type: string; [member: string]: unknown }[] = []
  onopen() {}
  onclose() {}
  onmessage(_: { data: string }) {}
  constructor() {
    FakeSocket.all.push(this)
  }
  send(text: string) {
    this.sent.push(JSON.parse(text))
  }
  /** The phone's side hears of its own close only later. */
  close() {
    this.readyState = 2
  }

  accept(client_id = 'c1') {
    this.readyState = 1
    this.onopen()
    this.push({ type: 'init', client_id })
    return this
  }
  push(frame: object | string) {
    this.onmessage({ data: typeof frame === 'string' ? frame : JSON.stringify(frame) })
  }
  break() {
    this.readyState = 3
    this.onclose()
  }
  count = (type: string) => this.sent.filter((frame) => frame.type === type).length
}

export const newest = () => FakeSocket.all.at(-1) as FakeSocket
