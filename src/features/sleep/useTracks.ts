import { computed } from 'vue'
import { api } from '@/common/api'
import type { Track } from '@/common/api/articles'
import { usePagedList } from '@/common/use/usePagedList'
import { onReachBottom } from '@/platform/pages/page'

const PAGE_LENGTH = 10

/**
 * The sounds of a category. When it is changed, `refresh` drops what is still on its way for the last one.
 * Without `isCounted` the list ends with a page that is not full.
 */
export function useTracks(category: () => string | number, isCounted = false) {
  const tracks = usePagedList<Track>({
    firstPage: 0,
    key: ({ id }) => id,
    async load(page) {
      const reply = await api.POSTAUDIOLIST({ cid: category(), page, show: PAGE_LENGTH })
      if (!reply || !reply.data) return
      const { list = [], count = 0 } = reply.data
      const hasMore = isCounted ? page * PAGE_LENGTH + list.length < count : list.length === PAGE_LENGTH
      return { list, hasMore }
    },
  })
  onReachBottom(tracks.more)

  /** What stands in place of an empty list. */
  const pageState = computed(() => (tracks.items.value.length ? 'ready' : PAGE_STATES[tracks.state.value]))
  return { ...tracks, pageState }
}

const PAGE_STATES = { idle: 'loading', loading: 'loading', ready: 'loading', failed: 'failed', end: 'empty' } as const
