import { api } from '@/common/api'
import { sentLength, shape } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { $user } from '@/common/user'

const LIMIT = 20
const Record = shape({ name: 'text', much: 'text', end: 'text', time: 'text', gold: 'text' })

export const useRechargeRecords = () =>
  usePagedList({
    async load(page) {
      const { id: uid = 0, identity_id: identity = 0 } = $user.userinfo
      const fields = { type: 1, cate: 1, identity, uid, limit: LIMIT, page } as const
      const reply = await api.POSTWALLETGETBILL(fields, { list: [Record], count: 'number' })
      const { list, count } = reply?.data ?? {}
      if (!list) return
      return { list, hasMore: sentLength(list) === LIMIT, count: count ?? 0 }
    },
  })
