import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { usePagedList } from '@/common/use/usePagedList'
import { showToast } from '@/platform/messages'

interface Blocked {
  id: number
  img: string
  name: string
}

export function useBlacklist() {
  const list = usePagedList<Blocked>({
    key: ({ id }) => id,
    async load() {
      const reply = await api.POSTBLACKLIST()
      return reply && reply.data ? { list: reply.data, hasMore: false } : undefined
    },
  })

  async function delcancel(id: number) {
    const reply = await api.POSTADDBLACKLIST({ id })
    if (!hasSucceeded(reply)) return
    showToast(reply.msg)
    list.remove(id)
  }

  return { list, delcancel }
}
