import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { api } from '@/common/api'
import { shape } from '@/common/api/shape'
import { usePageLoad } from '@/common/use/usePageLoad'
import { usePageScope } from '@/common/use/usePageScope'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import type { PackageCard } from './package'

const Category = shape({ id: 'id', title: 'text' })
const SWIPE_MS = 300

/** One kind of packages, by category. The list of a category is read when the person first opens it. */
export function usePackageCategories() {
  const { id: type = '1', title } = usePage<'pages/module_utterance/package'>().query
  const scope = usePageScope()
  const categories = shallowRef<{ id: number; title: string }[]>([])
  const current = ref(0)
  const titles = computed(() => categories.value.map(({ title }) => title))
  let isMoving = false

  const { state, load } = usePageLoad(async () => {
    const reply = await api.POSTGROWTHPLANCATELISTT({ type }, [Category])
    categories.value = reply?.data ?? categories.value
    return categories.value.length > 0
  })

  watch(current, () => {
    isMoving = true
    scope.timeout(() => (isMoving = false), SWIPE_MS)
  })

  /** No tap counts while the lists slide: it could open another package than the one that was meant. */
  function open(card: PackageCard) {
    if (isMoving) return
    card.page_view++
    return pages.push('pages/module_utterance/package_details', { id: card.id })
  }

  return reactive({ type, title, state, load, categories, titles, current, open })
}
