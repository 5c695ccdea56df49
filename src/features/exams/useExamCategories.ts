import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import type { Shaped } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePage } from '@/platform/pages/page'
import { useExamList } from './useExamList'
import { Category } from './useExamsHome'

/** The tests of one category at a time. */
export function useExamCategories() {
  const page = usePage<'pages/module_home/exam/evaluationlist'>()
  const { id, activeKey } = page.query
  const categories = ref<Shaped<typeof Category>[]>()
  const current = ref(Number(activeKey) || 0)
  const category_id = ref(Number(id) || 0)
  const order = ref(1)
  const list = useExamList(10, () => ({ order_type: order.value, category_id: category_id.value }))

  const { state, load } = usePageLoad(async () => {
    const reply = await api.POSTEXAMMENULIST({}, [Category])
    if (reply?.data) categories.value = reply.data
    return categories.value
  })

  function begin() {
    page.scrollTo(0)
    return list.refresh()
  }

  function choose(place: number, entry: EventTarget | null) {
    if (place === current.value) return
    current.value = place
    category_id.value = categories.value?.[place].id ?? 0
    if (entry instanceof HTMLElement) entry.scrollIntoView({ block: 'center', behavior: 'smooth' })
    return begin()
  }

  return reactive({ categories, current, order, list, state, load, begin, choose })
}
