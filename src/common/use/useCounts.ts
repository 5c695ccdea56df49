import { reactive } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { $user } from '@/common/user'
import { newestQuestion } from './newest'
import { together } from './together'

/** What waits for the person: unread messages and notices, and visits that they have not seen. */
export function useCounts() {
  const [read, outdate] = newestQuestion(async (isNewest) => {
    if (!$user.token) return
    const reply = await InitialRequest(api.POSTCOUNT, {}, { msg_sun: 'count', visitor_sun: 'count' })
    if (reply?.data && isNewest()) show(reply.data.msg_sun, reply.data.visitor_sun)
  })
  const counts = reactive({
    messages: 0,
    visits: 0,
    read: together(read),
    clear() {
      outdate()
      show(0, 0)
    },
  })
  const show = (messages: number, visits: number) => void Object.assign(counts, { messages, visits })
  return counts
}
