import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { onReconnect } from '@/common/use/onReconnect'
import { usePart } from '@/common/use/usePart'
import { $user } from '@/common/user'

export type Total = ReturnType<typeof useTotal>

/** What some orders come to. The service adds them up; what is shown belongs to the orders that were asked for last. */
export function useTotal() {
  const asked = shallowRef<string[]>([])
  const { content, isMissing, load } = usePart(async () => {
    if (asked.value.length && $user.token)
      return (await api.POSTINVOICEORDERPRICE({ order_id: asked.value }, 'text!'))?.data
  })
  onReconnect(() => isMissing.value && load())

  return reactive({
    amount: computed(() => (asked.value.length ? content.value : '0.00')),
    hasFailed: isMissing,
    retry: load,
    read(orders: string[]) {
      if (orders.join() !== asked.value.join()) content.value = undefined
      asked.value = orders
      return load()
    },
  })
}
