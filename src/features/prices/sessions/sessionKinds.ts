import { api } from '@/common/api'
import { holds, isUnset } from '@/common/api/shape'

export const lengths = [15, 30, 60] as const
export type Length = (typeof lengths)[number]
export type Value = string | number

/** One length as the service holds it. */
export interface SessionRecord {
  price?: Value
  /** What is sent back until the switch is moved; 0 is off. */
  minutes: number
  /** 0 while a new price waits for its review. */
  status?: number
}

export const usual: Record<Length, Value> = { 15: '5', 30: '10', 60: '18' }
const unset = lengths.map((length): SessionRecord => ({ price: usual[length], minutes: 0 }))

/** What sets the pages for text and for calls apart. */
export interface SessionKind {
  name: string
  read(): Promise<SessionRecord[] | undefined>
  send(records: Required<Omit<SessionRecord, 'status'>>[]): ReturnType<typeof api.POSTGETSERVICES>
}

export const textSessions: SessionKind = {
  name: '文字',
  async read() {
    const shape = {
      ...({ tax15: 'value', tax30: 'value', tax60: 'value' } as const),
      ...({ minutes15: 'flag', minutes30: 'flag', minutes60: 'flag', status: 'number' } as const),
    } as const
    const data = (await api.POSTSERVICES({}, shape))?.data
    if (isUnset(data)) return unset
    if (!holds(data, 'tax15', 'tax30', 'tax60', 'minutes15', 'minutes30', 'minutes60')) return
    return lengths.map((length) => ({
      price: data[`tax${length}`],
      minutes: data[`minutes${length}`] ? 1 : 0,
      status: data.status,
    }))
  },
  send: ([one, two, three]) =>
    api.POSTGETSERVICES({
      ...{ price15: one.price, price30: two.price, price60: three.price },
      ...{ tax15: one.price, tax30: two.price, tax60: three.price },
      ...{ minutes15: one.minutes, minutes30: two.minutes, minutes60: three.minutes },
    }),
}

export const callSessions: SessionKind = {
  name: '通话',
  async read() {
    const reply = await api.POSTCALLSETUP({}, [{ tax: 'value', minutes: 'number', status: 'number' }])
    if (isUnset(reply?.data)) return unset
    if (reply?.data?.length !== lengths.length || !reply.data.every((one) => holds(one, 'tax', 'minutes'))) return
    return reply.data.map(({ tax, minutes = 0, status }) => ({ price: tax, minutes, status }))
  },
  send: (records) =>
    api.POSTCALLSETUPADD({
      list: records.map(({ price, minutes }, at) => ({ message: price, tax: price, minutes, type: String(at + 1) })),
    }),
}
