import { reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePageScope } from '@/common/use/usePageScope'
import { Promotion } from './promotion'
import { usePromotionPurchase } from './usePromotionPurchase'

/** Everything that a listener can buy to be seen first. */
export function usePromotions() {
  const list = shallowRef<Promotion[]>([])

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTTEACHEREXTENSIONFEE({}, [Promotion])
      if (reply?.data) list.value = reply.data
      return reply?.data
    },
    { needsLogin: true },
  )
  usePageScope().listen('ExplainRuleServices', load)
  const purchase = usePromotionPurchase(load)

  const buy = ({ id, name, max_purchase, apply_status }: Promotion) =>
    purchase.open({ package_id: id, package_name: name, category_id: max_purchase, title: name, status: apply_status })

  return reactive({ state, load, list, purchase, buy })
}
