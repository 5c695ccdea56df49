import { computed, ref } from 'vue'
import { InitialRequest } from '@/common/api/abortable'
import { together } from '@/common/use/together'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import type { Conversation } from './conversation'

const SEARCH_MS = 500

interface Page {
  list_data?: { list?: (Conversation | '')[]; count?: number }
  unread_count?: number
}

/** The newest conversations, or those that hold what is searched for. Of several replies the one asked for last counts. */
export function useConversations() {
  const { timeout } = usePageScope()
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const latest = ref<Conversation[]>([])
  /** None while nobody searches. */
  const found = ref<Conversation[]>()
  const keyword = ref('')
  /** What `found` belongs to; in the field there may be more by now. */
  let searchKey = ''
  /** There are older conversations, and so many unread messages in them. */
  const countlen = ref(false)
  const unread_count = ref(0)
  let round = 0
  let endWait = () => {}

  const reload = together(async () => {
    const own = ++round
    const isFirst = state.value !== 'ready'
    if (isFirst) state.value = 'loading'
    const show = await (found.value ? search() : loadLatest())
    if (own !== round) return
    if (show) show()
    // What is on the screen stays when its successor does not come.
    state.value = isFirst && !show ? 'failed' : 'ready'
  })

  /** Each answers with what puts its reply on the screen. */
  async function loadLatest() {
    const uid = $user.userinfo.id
    const reply = await InitialRequest<Page>('/api/v1/im/MarkUser/getPageList', { uid, page: 1 })
    const page = reply && reply.data?.list_data
    if (!page) return
    return () => {
      latest.value = withoutGaps(page.list)
      countlen.value = Number(page.count) > (page.list?.length ?? 0)
      unread_count.value = Number(reply.data.unread_count) || 0
    }
  }

  async function search() {
    const reply = await InitialRequest<{ chat_list?: Conversation[] }>('/api/v1/mes/Message/searchV2', { searchKey })
    if (!reply || !reply.data) return
    return () => {
      found.value = withoutGaps(reply.data.chat_list)
    }
  }

  /** Searches once the typing rests. Blanks alone are no wish yet. */
  function type(text: string) {
    keyword.value = text
    endWait()
    endWait = timeout(() => {
      if (text === '') return leaveSearch()
      if (!text.trim()) return
      searchKey = text.trim()
      found.value = []
      state.value = 'loading'
      reload()
    }, SEARCH_MS)
  }

  /** All conversations stand there again at once, and are read anew. */
  function leaveSearch() {
    forgetSearch()
    return reload()
  }

  function forgetSearch() {
    endWait()
    keyword.value = ''
    found.value = undefined
  }

  /** The service has been told that these, or all, are read. What was asked before does not count any more. */
  function markRead(id?: string | number) {
    round++
    for (const row of [...latest.value, ...(found.value ?? [])]) {
      if (id === undefined || String(row.mark_id) === String(id)) row.number = 0
    }
    if (id === undefined) unread_count.value = 0
  }

  /** Whoever signs in next sees nothing of it. */
  function clear() {
    round++
    forgetSearch()
    latest.value = []
    countlen.value = false
    unread_count.value = 0
    state.value = 'loading'
  }

  return {
    state,
    keyword,
    countlen,
    unread_count,
    list: computed(() => found.value ?? latest.value),
    reload,
    type,
    leaveSearch,
    forgetSearch,
    markRead,
    clear,
  }
}

/** The service leaves an empty text where a conversation is gone. */
const withoutGaps = (list: (Conversation | '')[] = []) => list.filter((entry) => entry !== '')
