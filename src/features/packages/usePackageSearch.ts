import { reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { usePagedList } from '@/common/use/usePagedList'
import { showLoading, showToast } from '@/platform/messages'
import { onBack, onLoad } from '@/platform/pages/page'
import { storage } from '@/platform/storage'
import { PackageHit } from './package'

const PAGE_LENGTH = 10
const MOST_WORDS = 10

/** Finds packages by a word, and remembers the last words. */
export function usePackageSearch() {
  const text = ref('')
  const hotWords = shallowRef<string[]>([])
  const history = ref(storage.get('package_search_key') ?? [])
  /** In place of the words to choose from. */
  const showsHits = ref(false)

  const hits = usePagedList({
    key: (hit: PackageHit) => hit.id,
    filter: () => ({ searchKey: text.value.trim() }),
    async load(page, { searchKey }) {
      const reply = await api.POSTGROWTHPLANSEARCHLIST(
        { searchKey, page, limit: PAGE_LENGTH },
        { list: [PackageHit], count: 'count' },
      )
      const { list, count = 0 } = reply?.data ?? {}
      return list && { list, hasMore: page * PAGE_LENGTH < count }
    },
  })

  async function search(word = text.value) {
    text.value = word
    if (!word.trim()) return showToast('请输入搜索关键字')
    remember(word.trim())
    const stopWaiting = showLoading('加载中...', { mask: true })
    await hits.refresh().finally(stopWaiting)
    showsHits.value = true
  }

  function remember(word: string) {
    history.value = [word, ...history.value.slice(0, MOST_WORDS - 1)]
    storage.set('package_search_key', history.value)
  }

  function forget() {
    history.value = []
    storage.remove('package_search_key')
  }

  onLoad(async () => {
    const reply = await api.POSTGROWTHPLANHOTSEARCH({}, [{ searchname: 'text!' }])
    hotWords.value = reply?.data?.map(({ searchname }) => searchname) ?? []
  })

  // The phone's back button leads from the results to the search words first.
  onBack(() => {
    if (!showsHits.value || !hits.items.length) return false
    showsHits.value = false
    hits.clear()
    return true
  })

  return reactive({ text, hotWords, history, showsHits, hits, search, forget })
}
