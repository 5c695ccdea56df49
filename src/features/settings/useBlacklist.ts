import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { useWholeList } from '@/common/use/useWholeList'
import { showToast } from '@/platform/messages'

const Blocked = shape({ id: 'id', img: 'text', name: 'text' })

/** Whom the person has blocked. */
export function useBlacklist() {
  const { items: people, remove, state, load, leaving } = useWholeList(() => api.POSTBLACKLIST({}, [Blocked]))

  async function unblock({ id }: Shaped<typeof Blocked>) {
    const reply = await api.POSTADDBLACKLIST({ id })
    if (reply && reply.code === 1) showToast(reply.msg || '移除成功')
    return reply
  }

  return {
    ...{ state, load, people, leaving },
    unblock: (person: Shaped<typeof Blocked>) => remove(person, () => unblock(person)),
  }
}
