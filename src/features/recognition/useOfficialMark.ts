import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { tellPaid } from '@/features/payment/goOn'
import { PayStatus, readOrderStatus } from '@/features/payment/orderStatus'
import { FeeOrder, useFee } from './useFee'

const Offer = shape({
  head: 'text?',
  /** A picture. */
  adv: 'text?',
  title: 'text?',
  content: ['text'],
  /** 1 while it can be bought. */
  is_order: 'number',
  /** On the button. */
  tip: 'text?',
  product: { price: 'value' },
  product_list: [{ id: 'id', name: 'text?', price: 'value', activa: 'flag' }],
})
type Product = NonNullable<Shaped<typeof Offer>['product_list']>[number]

const FOR_SALE = 1
/** As lists of orders count it. */
const KIND = 5

/** The mark by which the service recommends a listener. */
export function useOfficialMark() {
  const offer = shallowRef<Shaped<typeof Offer>>({})
  const chosen = ref<Product>()
  /** The product that was chosen before the app was reloaded. */
  let before: number | '' = ''

  const fee = useFee<{ id: number | '' }>({
    name: 'official mark',
    price: () => chosen.value?.price,
    createOrder: (fields) => api.GETMARKCREATE(fields, FeeOrder),
    async read() {
      const reply = await api.GETMARKGETCONFIG({}, Offer)
      if (!reply?.data) return false
      offer.value = reply.data
      // Keeps the chosen product at its present price, and one that is being paid even if it is no longer sold.
      const { product_list = [] } = reply.data
      const former = product_list.find(({ id }) => id === (chosen.value?.id ?? before))
      const proposed = (fee.isBusy && chosen.value) || product_list.findLast(({ activa }) => activa)
      chosen.value = former ?? proposed
      return true
    },
    async readStatus(order_sn) {
      const told = await readOrderStatus(order_sn, KIND)
      if (told === null) return told
      // Whoever has the mark has paid, whatever number its order has for that.
      const reply = await api.GETMARKGETCONFIG({}, Offer)
      return reply?.data && reply.data.is_order !== FOR_SALE ? PayStatus.Paid : told
    },
    takeUp({ id }) {
      before = id
    },
    onPaid(outcome) {
      tellPaid(outcome)
      chosen.value = undefined
      before = ''
    },
  })
  const isForSale = computed(() => offer.value.is_order === FOR_SALE)

  return reactive({
    fee,
    offer,
    chosen,
    isForSale,
    price: computed(() => (offer.value.product ? (chosen.value?.price ?? 0) : undefined)),
    open() {
      if (isForSale.value) fee.isShown = true
    },
    submit: () => fee.pay({ id: chosen.value?.id ?? '' }),
  })
}
