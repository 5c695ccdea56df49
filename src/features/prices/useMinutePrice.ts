import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { holds, isUnset, type Shaped, shape } from '@/common/api/shape'
import { anew } from '@/common/use/anew'
import { useForm } from '@/common/use/useForm'

const MinutePrice = shape({ open: 'flag', price: 'value', status: 'flag' })
type MinutePrice = Shaped<typeof MinutePrice>

interface Options {
  mayGo?(): unknown
  onTaken(): unknown
}

/** What a minute of a call costs with this listener. */
export function useMinutePrice(options: Options) {
  const record = shallowRef<MinutePrice>()
  const form = useForm({
    fields: { open: false, price: '' as string | number },
    isShared: true,
    read: anew(async () => {
      const data = (await api.POSTCALLPRICEINFO({}, MinutePrice))?.data
      if (isUnset(data)) return { open: false, price: '' }
      if (!holds(data, 'open', 'price')) return
      record.value = data
      return { open: data.open ?? false, price: data.price ?? '' }
    }),
    send: ({ open, price }) => api.POSTSETCALLPRICE({ price, open: open ? 1 : 0 }),
    ...options,
  })
  return reactive({
    form,
    /** A new price waits for its review. */
    isWaiting: computed(() => record.value?.status === false),
  })
}
