import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { sentLength } from '@/common/api/shape'
import { usePagedList } from '@/common/use/usePagedList'
import { usePageStay } from '@/common/use/usePageStay'
import { loadViewer } from '@/common/use/viewer'
import { sinceWhen } from '@/common/user/sinceWhen'
import { TeacherCard, withTitles } from '@/features/listeners/card'
import { usePage } from '@/platform/pages/page'
import { rememberSearch } from './history'
import { useCleaning } from './wording'

const FULL_PAGE = 10

/** All listeners that one search has found. */
export function useResults() {
  const { query } = usePage<'pages/module_home/search_res'>()
  const text = ref(query.key ?? '')
  /** What the list was asked for. */
  const searched = ref(text.value)
  const count = ref(0)

  usePageStay(() => 'module_home/search_res')
  useCleaning(text)

  const list = usePagedList({
    key: (card: TeacherCard) => card.id,
    filter: () => ({ content: searched.value }),
    async load(page, { content }) {
      if (!content) return { list: [], hasMore: false }
      const fields = { content, page, ...sinceWhen(), identity: query.identity || 0 }
      const reply = await api.POSTGETINDEXTEACHERSEARCH(fields, { list: [TeacherCard], count: 'count' })
      if (!reply?.data?.list) return
      const cards = reply.data.list
      count.value = reply.data.count ?? 0
      loadViewer()
      // A page may lack some of the listeners that the service counts.
      const hasMore = sentLength(cards) >= FULL_PAGE || page * FULL_PAGE < count.value
      return { list: cards.map(withTitles), hasMore }
    },
  })

  function search() {
    if (!rememberSearch(text.value)) return
    searched.value = text.value
    list.clear()
  }

  return reactive({ text, searched, count, list, search })
}
