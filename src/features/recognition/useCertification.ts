import { computed, reactive, ref, shallowRef } from 'vue'
import { $store } from '@/common/store'
import { usePageScope } from '@/common/use/usePageScope'
import { toStatus } from '@/features/payment/orderStatus'
import { showModal, showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import type { Certification } from './certifications'
import { useFee } from './useFee'

/** Any other number: nothing has been applied for, or it was refused. */
const IN_REVIEW = 0
const CERTIFIED = 1

/** Paying the fee is the application; the service reviews it. */
export function useCertification({ name, readConditions, readStanding, createOrder }: Certification) {
  const page = usePage()
  const told = shallowRef<NonNullable<Awaited<ReturnType<typeof readConditions>>>['data']>()
  const status = ref<number>()

  const price = () => told.value?.product?.price
  const fee = useFee({
    name: `certification ${name}`,
    price,
    createOrder,
    async read() {
      const [conditions, standing] = await Promise.all([readConditions(), readStanding()])
      if (!conditions?.data || standing === null) return false
      told.value = conditions.data
      // Of somebody who has never applied the service may have nothing to tell.
      if (standing.data) status.value = standing.data.status
      $store.getWallet()
      return true
    },
    async readStatus() {
      return toStatus(await readStanding(), ({ status }) => status === IN_REVIEW || status === CERTIFIED)
    },
    onPaid: () => showToast('申请成功', { icon: 'success' }),
  })

  usePageScope().listen('become_check', ({ msg }) => {
    fee.load()
    if (page.isTop()) showModal({ title: '温馨提示', content: msg ?? '', confirmText: '好的', showCancel: false })
  })

  const mayApply = computed(() => told.value?.result?.status !== false)

  return reactive({
    fee,
    conditions: computed(() => told.value?.condition ?? []),
    price: computed(price),
    isInReview: computed(() => status.value === IN_REVIEW),
    isCertified: computed(() => status.value === CERTIFIED),
    mayApply,
    apply() {
      if (mayApply.value) fee.isShown = true
      else showToast(told.value?.result?.toast ?? '')
    },
  })
}
