import { reactive, ref } from 'vue'
import { showToast } from '@/platform/messages'
import { onShow } from '@/platform/pages/page'

export const categories = [
  { name: '订单', type: 1 },
  { name: '退款', type: 2 },
  { name: '答谢', type: 3 },
  { name: '其他', type: 4 },
] as const

/** As it is sent: dates as "2027-01-31". */
export interface IncomeFilter {
  product_cate: '' | (typeof categories)[number]['type']
  start_time: string
  end_time: string
}

/** The filter of the income list. A change counts once `begin` starts the list anew. */
export function useIncomeFilter(begin: () => unknown) {
  const chosen = reactive<IncomeFilter>({ product_cate: '', start_time: '', end_time: '' })
  const layer = ref<'category' | 'dates'>()
  /** The date that is being picked. */
  const picking = ref<'start_time' | 'end_time'>()
  /** Until somebody has confirmed dates, the service names the period. */
  const hasDates = ref(false)
  const today = ref(new Date())
  onShow(() => {
    today.value = new Date()
  })

  function close() {
    layer.value = picking.value = undefined
  }

  return reactive({
    chosen,
    layer,
    picking,
    hasDates,
    today,
    close,

    pickDate(date: string) {
      if (picking.value) chosen[picking.value] = date
      picking.value = undefined
      if (!chosen.start_time || !chosen.end_time || chosen.start_time <= chosen.end_time) return
      showToast('开始时间不能大于结束时间')
      chosen.start_time = ''
    },

    search() {
      if (layer.value === 'dates') hasDates.value = true
      close()
      return begin()
    },
  })
}
