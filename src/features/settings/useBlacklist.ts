import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { usePagedList } from '@/common/use/usePagedList'
import { showToast } from '@/platform/messages'

const Blocked = shape({ id: 'id', img: 'text', name: 'text' })

export function useBlacklist() {
  const list = usePagedList({
    key: ({ id }) => id,
    async load() {
      const reply = await api.POSTBLACKLIST({}, [Blocked])
      return reply?.data ? { list: reply.data, hasMore: false } : undefined
    },
  })

  async function unblock(id: number) {
    const reply = await api.POSTADDBLACKLIST({ id })
    if (!hasSucceeded(reply)) return
    showToast(reply.msg)
    list.remove(id)
  }

  return { list, unblock }
}
