import { ref, watch } from 'vue'
import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { useMoneyList } from './useMoneyList'

/** The service words and colours all of it. */
const Movement = shape({
  title: 'text',
  balance_text: 'text',
  balance_text_color_code: 'text?',
  order_type_text: 'text',
  status_text: 'text',
  status_text_color_code: 'text?',
  create_time: 'text',
  back_balance_text: 'text',
})

export const storeTabs = ['全部', '收入', '支出']

/** What a store has earned and paid out, for whoever runs it. */
export function useStoreIncome() {
  const place = ref(0)
  const lists = storeTabs.map((_, tab) =>
    useMoneyList({
      endsByCount: true,
      ask: (page) => api.POSTSHOPBALANCELIST({ tab, ...page }, { list: [Movement], count: 'number' }),
    }),
  )
  watch(place, (place) => lists[place].refresh())
  return { place, lists }
}
