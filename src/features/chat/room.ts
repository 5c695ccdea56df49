import type { Speaker } from './message'

/** One open conversation: its id and the two who talk. Reactive; the partner's id is 0 until the service has told who it is. */
export interface Room {
  mark_id: string
  userinfo: Speaker & { identity_id: number; reduce_chat?: number }
  to_userinfo: Speaker & { identity_id: number }
}

/** How a wish to see the newest message is meant: `near` leaves alone who reads further up. */
export type Reach = 'always' | 'near'
