import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { $user } from '@/common/user'
import { OrderPage } from './entry'
import { useOrderActions } from './useOrderActions'
import { useOrderList } from './useOrderList'

/** Finds orders by their number, or by the name of the listener or buyer. */
export function useOrderSearch() {
  const keyword = ref('')
  const uid = () => $user.userinfo.id

  const orders = useOrderList({
    filter: () => ({ keyword: keyword.value }),
    load: (page, filter) => api.POSTMYORDER({ ...filter, uid: uid(), ...page }, OrderPage),
    completedText: '已结算',
  })
  const actions = useOrderActions({
    closesAtOnce: true,
    completionText: '确认后服务费用将转至倾听者账号并结束本次服务，不可申请退款',
    ownId: () => ({ uid: uid() }),
  })

  return reactive({ keyword, orders, actions })
}
