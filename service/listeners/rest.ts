import { nowInSeconds, writeTime } from '../engine/time'
import type { Person } from '../engine/world'
import type { Provider } from './listener'

declare module '../engine/world' {
  interface Person {
    /** When this listener rests, each day. */
    rests?: Rest[]
  }
}

export interface Rest {
  id: number
  /** "22:00": a rest may run past midnight, and one that ends as it begins has no effect. */
  start_time: string
  end_time: string
}

/** Whether users can order now, as they see it. Listeners themselves read what they have chosen. */
export const statusOf = (person: Provider) => (isResting(person) ? 0 : person.listener.status)

export function isResting({ rests = [] }: Person) {
  const now = writeTime(nowInSeconds()).slice(-5)
  return rests.some(({ start_time, end_time }) =>
    start_time <= end_time ? start_time <= now && now < end_time : start_time <= now || now < end_time,
  )
}
