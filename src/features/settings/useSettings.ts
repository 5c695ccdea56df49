import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { $user } from '@/common/user'
import { onLoad } from '@/platform/pages/page'
import { useSetting } from './useSetting'

/** What both pages with switches show. The service tells the settings apart by their place in its list. */
export function useSettings({ takesLastType = false } = {}) {
  /** Unknown until the service has answered. */
  const identity_id = ref<number>()
  const visits = useSetting(0)
  const newUsers = useSetting(1)
  const individuality = useSetting(2)
  const RejectFreeOrders = useSetting(5)

  async function getList() {
    const reply = await api.POSTSETUCONTENTV()
    if (reply && reply.data) identity_id.value = Number(reply.data.identity_id)
  }

  async function getSetup() {
    const reply = await api.POSTSETUP()
    const settings = (reply && reply.data) || []
    visits.read(settings[0])
    newUsers.read(settings[1])
    individuality.read(settings[2])
    if (settings.length === 4) RejectFreeOrders.read(settings[3], takesLastType)
  }

  onLoad(() => {
    if (!$user.getToken()) return
    getList()
    getSetup()
  })

  return {
    identity_id,
    isListener: computed(() => Number(identity_id.value) > 0),
    visits,
    newUsers,
    individuality,
    RejectFreeOrders,
  }
}
