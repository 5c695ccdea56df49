import { ref, watch } from 'vue'
import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { $user } from '@/common/user'
import { useMoneyList } from './useMoneyList'

const Movement = shape({
  name: 'text',
  /** Of a coupon that was used with it, in yuan. */
  couponsMoney: 'count',
  much: 'text',
  end: 'text',
  time: 'text',
  gold: 'text',
})

const IN = '1'
const OUT = '0'

/** Coins that came in, and coins that went out: users come for these. */
export function useCoinBill() {
  const place = ref($user.isListener ? 0 : 1)
  const lists = [IN, OUT].map((type) =>
    useMoneyList({
      ask: (page) =>
        api.POSTBILL({ type, cate: '0', uid: $user.userinfo.id, ...page }, { list: [Movement], count: 'number' }),
    }),
  )
  watch(place, (place) => lists[place].refresh())
  return { place, lists }
}
