import { api } from '@/common/api'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'

type Id = number | string
/** Yuan. */
type Price = number | string

/** Who was chosen last, and at what price for a minute. A match that is confirmed already leaves no key that tells it. */
let chosen: { listener: Id; price: Price } | undefined

/** The other listeners wait until the service knows. */
const MOST_TRIES = 5
const RETRY_MS = 3000

const isSame = (one: Id, other: Id | undefined) => String(one) === String(other)

/**
 * What is handed on from choosing a listener to the call with them and back: one function for each moment on the way.
 * All of it ends with the run, with the session and whenever somebody chooses anew.
 */
export const matchedCall = {
  /**
   * The listener's chat is about to open. `price`: what a minute costs, as the person has read it. With the request's id the
   * match is confirmed once they talk.
   */
  choose(listener: Id, price: Price, order_id?: Id) {
    matchedCall.forget()
    chosen = { listener, price }
    if (order_id) {
      storage.set('match_order_id', order_id)
      storage.set('match_teacher_uid', listener)
    }
    storage.set('callType', 2)
  },

  /**
   * A call box opens: at what price it places the call unasked. That happens once, and only with the one who was chosen.
   */
  claim(partner: Id) {
    if (storage.get('callType') !== 2) return
    storage.set('callType', 1)
    return isSame(partner, chosen?.listener) ? chosen?.price : undefined
  },

  /** The other one has joined a call. Call pages say so once; the service is told until it has answered. */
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

  /** The top chat is left: so many pages close. After the talk nobody has to choose again. */
  leaveChat() {
    const isOverChoice = pages.stack.at(-2)?.path === 'pages/module_home/matching/matchingSuccess'
    if (!isOverChoice || storage.get('match_call_success') !== 1) return 1
    storage.remove('match_call_success')
    return 2
  },

  /** Somebody is about to ask or to choose anew. */
  forget() {
    for (const key of ['match_order_id', 'match_teacher_uid', 'match_call_success', 'callType'] as const)
      storage.remove(key)
  },
}
