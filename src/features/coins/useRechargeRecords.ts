import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { $user } from '@/common/user'
import { useMoneyList } from '@/features/wallet/useMoneyList'

const Record = shape({ name: 'text', much: 'text', end: 'text', time: 'text', gold: 'text' })

export const useRechargeRecords = () =>
  useMoneyList({
    ask(place) {
      const { id: uid = 0, identity_id: identity = 0 } = $user.userinfo
      return api.POSTWALLETGETBILL({ type: 1, cate: 1, identity, uid, ...place }, { list: [Record], count: 'number' })
    },
  })
