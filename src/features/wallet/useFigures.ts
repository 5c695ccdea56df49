import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import type { Shaped } from '@/common/api/shape'
import { onReconnect } from '@/common/use/onReconnect'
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
  const period = ref<Period>(periods[0])
  /** Of no other period than the chosen one. */
  const figures = shallowRef<Shaped<typeof Figures>>()
  const hasFailed = ref(false)
  let round = 0

  async function load() {
    const own = ++round
    hasFailed.value = false
    const { type } = period.value
    const reply = await api.POSTOPERATINGS({ type, from_id: $user.userinfo.id }, Figures)
    if (own !== round) return
    if (reply?.data) figures.value = reply.data
    else hasFailed.value = !figures.value
  }
  onShow(() => $user.token && load())
  onReconnect(() => hasFailed.value && load())

  return reactive({
    period,
    figures,
    hasFailed,
    load,
    choose(chosen: Period) {
      if (chosen !== period.value) figures.value = undefined
      period.value = chosen
      return load()
    },
  })
}
