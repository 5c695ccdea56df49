import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { $user } from '@/common/user'
import { onShow } from '@/platform/pages/page'
import { OrderPage } from './entry'
import { useOrderActions } from './useOrderActions'
import { useOrderList } from './useOrderList'

/** What somebody has bought or served, by tabs that the service names. */
export function useOrders() {
  const tabs = ref<{ key: number; name: string }[]>([])
  const form = reactive({ tab: '' as number | '', start_time: '' as const, end_time: '' as const })
  let phone: string | undefined
  let hasShown = false

  const orders = useOrderList({
    filter: () => form,
    load(page, filter) {
      // If the tabs did not come at first, they are read again with the list.
      if (hasShown && !tabs.value.length) readTabs()
      return api.POSTMYORDERS({ ...filter, phone, uid: $user.userinfo.id, ...page }, OrderPage)
    },
    completedText: '交易完成',
    tab: () => form.tab,
  })
  const actions = useOrderActions({ completionText: '确认后服务费用将转至老师账号并结束本次服务，不可申请退款' })

  function choose(tab: number) {
    if (tab === (form.tab || 0)) return
    form.tab = tab
    orders.clear()
  }

  async function readTabs() {
    const reply = await api.POSTMYORDERSTAB({}, [{ key: 'id', name: 'text!' }])
    if (reply?.data?.length) tabs.value = reply.data
  }

  onShow(async () => {
    const { id } = $user.userinfo
    if (!id) return
    readTabs()
    hasShown = true
    const user = await $user.getUserInfo(id)
    if (user) phone = user.phone
  })

  return reactive({ tabs, form, orders, actions, choose })
}
