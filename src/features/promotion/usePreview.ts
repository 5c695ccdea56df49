import { reactive, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { events } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { Preview } from './promotion'
import { usePromotionPurchase } from './usePromotionPurchase'

/** What one promotion looks like to visitors, and how to buy it. The list of all of them may lie beneath. */
export function usePreview() {
  const page = usePage<'pages/module_my/promotionSketch'>()
  const { id: package_id } = page.query
  const preview = shallowRef<Preview>()

  const { state, load } = usePageLoad(
    async () => {
      if (!package_id) return true
      const reply = await api.POSTTEACHEREXTENSIONVIEW({ package_id }, Preview)
      if (!reply?.data) return false
      preview.value = reply.data
      if (reply.data.package_name) page.title.value = reply.data.package_name
      return true
    },
    { needsLogin: true },
  )
  const purchase = usePromotionPurchase(load, () => events.emit('ExplainRuleServices', {}))

  async function buy() {
    const { package_id, package_name = '', name, applys_status } = preview.value ?? {}
    if (package_id === undefined) return
    await purchase.open({ package_id, package_name, title: name || package_name, status: applys_status })
  }

  return reactive({ state, load, preview, purchase, buy })
}
