import { reactive } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { $user } from '@/common/user'
import { together } from './together'

/** What waits for the person: unread messages and notices, and visits that they have not seen. */
export function useCounts() {
  /** Answers to older questions do not count. */
  let asked = 0

  const counts = reactive({
    messages: 0,
    visits: 0,
    read: together(async () => {
      if (!$user.token) return
      const own = ++asked
      const reply = await InitialRequest(api.POSTCOUNT, {}, { msg_sun: 'count', visitor_sun: 'count' })
      if (reply?.data && own === asked) show(reply.data.msg_sun, reply.data.visitor_sun)
    }),
    clear() {
      asked++
      show(0, 0)
    },
  })
  const show = (messages: number, visits: number) => void Object.assign(counts, { messages, visits })
  return counts
}
