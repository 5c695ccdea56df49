import { reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { onReconnect } from '@/common/use/onReconnect'
import { usePart } from '@/common/use/usePart'
import { $user } from '@/common/user'
import { onShow } from '@/platform/pages/page'
import { Figures } from './figures'

export const periods = [
  { name: '今日', type: 1 },
  { name: '本月', type: 2 },
] as const
type Period = (typeof periods)[number]

/** The figures of a period that the listener chooses. It stays chosen, and each show reads them again. */
export function useFigures() {
  const period = shallowRef<Period>(periods[0])
  const {
    content: figures,
    isMissing: hasFailed,
    load,
  } = usePart(async () => {
    const { type } = period.value
    return (await api.POSTOPERATINGS({ type, from_id: $user.userinfo.id }, Figures))?.data
  })
  onShow(() => $user.token && load())
  onReconnect(() => hasFailed.value && load())

  return reactive({
    period,
    figures,
    hasFailed,
    load,
    choose(chosen: Period) {
      // What stands there is of no other period than the chosen one.
      if (chosen !== period.value) figures.value = undefined
      period.value = chosen
      return load()
    },
  })
}
