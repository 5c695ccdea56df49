import { computed, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'

const Place = shape({ no: 'count', picture: 'text?', name: 'text' })
type Place = Shaped<typeof Place>
const MONTH = '2'

/** Who has completed the most free calls this month. */
export function useMonthlyRanking() {
  const list = shallowRef<Place[]>([])
  const own = shallowRef<Place>()
  const page = usePageLoad(async () => {
    const reply = await api.POSTRANKLIST({ type: MONTH }, { list: [Place], userInfo: Place })
    if (!reply?.data) return
    list.value = reply.data.list ?? []
    own.value = reply.data.userInfo
    return true
  })
  return { ...page, own, top: computed(() => list.value.slice(0, 3)), rest: computed(() => list.value.slice(3)) }
}
