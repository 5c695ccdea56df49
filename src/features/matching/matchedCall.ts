import { api } from '@/common/api'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

type Id = number | string
/** Yuan. */
type Price = number | string

/** The listener who was chosen last, with the price of a minute. Confirmed matches have no key in the store. */
let chosen: { listener: Id; price?: Price } | undefined

/** Confirming a match is tried this often: the other listeners who have signed up wait until the service knows. */
const MOST_TRIES = 5
const RETRY_MS = 3000

const isSame = (one: Id, other: Id | undefined) => String(one) === String(other)

/**
 * What the pages between the choice of a listener and the call with them tell each other, one function for each step.
 * All of it is forgotten when the app restarts, the session ends or the person chooses anew.
 */
export const matchedCall = {
  /**
   * The listener's chat is about to open. `price`: what a minute costs, as the person has read it; without it nobody is
   * called unasked. With the request's id the match is confirmed once they talk.
   */
  choose(listener: Id, price?: Price, order_id?: Id) {
    matchedCall.forget()
    chosen = { listener, price }
    if (order_id) {
      storage.set('match_order_id', order_id)
      storage.set('match_teacher_uid', listener)
    }
    storage.set('callType', 2)
  },

  /** A call box opens: gives the price at which it may call unasked, once and only for the chosen listener. */
  claim(partner: Id) {
    if (storage.get('callType') !== 2) return
    storage.set('callType', 1)
    return isSame(partner, chosen?.listener) ? chosen?.price : undefined
  },

  /** The partner has joined the call: confirms the match with the service, which is told until it answers. */
  async confirm(partner: Id, tries = MOST_TRIES): Promise<void> {
    const order_id = storage.get('match_order_id')
    const teacher_uid = storage.get('match_teacher_uid')
    if (!order_id || !teacher_uid || !isSame(partner, teacher_uid)) return
    const reply = await api.GETMATCHORDERCONFIRM({ order_id, teacher_uid })
    if (reply === null && tries > 1) {
      await new Promise((done) => setTimeout(done, RETRY_MS))
      return matchedCall.confirm(partner, tries - 1)
    }
    if (!reply) return
    storage.remove('match_order_id')
    storage.remove('match_teacher_uid')
    storage.set('match_call_success', 1)
  },

  /** How many pages close with the top chat: after a matched call also the choice of listeners. */
  leaveChat() {
    const isOverChoice = pages.stack.at(-2)?.path === 'pages/module_home/matching/matchingSuccess'
    if (!isOverChoice || storage.get('match_call_success') !== 1) return 1
    storage.remove('match_call_success')
    return 2
  },

  /** The person is about to write a new request or to choose another listener. */
  forget() {
    for (const key of ['match_order_id', 'match_teacher_uid', 'match_call_success', 'callType'] as const)
      storage.remove(key)
  },
}
