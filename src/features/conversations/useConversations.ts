import { computed, ref } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { sentLength } from '@/common/api/shape'
import { newestQuestion } from '@/common/use/newest'
import { together } from '@/common/use/together'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { Conversation } from './conversation'

const SEARCH_MS = 500

/** The newest conversations, or those that hold what is searched for. */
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
  const hasOlder = ref(false)
  const olderUnread = ref(0)
  let endWait = () => {}

  const [load, outdate] = newestQuestion(async (isNewest) => {
    const isFirst = state.value !== 'ready'
    if (isFirst) state.value = 'loading'
    const show = await (found.value ? search() : loadLatest())
    if (!isNewest()) return
    if (show) show()
    // What is on the screen stays when its successor does not come.
    state.value = isFirst && !show ? 'failed' : 'ready'
  })
  const reload = together(load)

  /** Each answers with what puts its reply on the screen. */
  async function loadLatest() {
    const uid = $user.userinfo.id
    const reply = await InitialRequest(
      api.POSTRECOMMENDEDLIST,
      { uid, page: 1 },
      { list_data: { list: [Conversation], count: 'count' }, unread_count: 'count', data: { unread_count: 'count' } },
    )
    if (!reply?.data?.list_data?.list) return
    const { list, count } = reply.data.list_data
    // It stands beside the list, or in a record of its own.
    const unread = reply.data.data?.unread_count || reply.data.unread_count
    return () => {
      latest.value = list
      hasOlder.value = count > sentLength(list)
      olderUnread.value = unread
    }
  }

  async function search() {
    const reply = await InitialRequest(api.POSTCMESSAGESEARCH, { searchKey }, { chat_list: [Conversation] })
    if (!reply?.data) return
    // It only comes when something was found.
    const { chat_list = [] } = reply.data
    return () => {
      found.value = chat_list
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

  /** The service has been told that these, or all, are read. */
  function markRead(id?: string | number) {
    outdate()
    for (const row of [...latest.value, ...(found.value ?? [])]) {
      if (id === undefined || String(row.mark_id) === String(id)) row.number = 0
    }
    if (id === undefined) olderUnread.value = 0
  }

  /** Whoever signs in next sees nothing of it. */
  function clear() {
    outdate()
    forgetSearch()
    latest.value = []
    hasOlder.value = false
    olderUnread.value = 0
    state.value = 'loading'
  }

  return {
    state,
    keyword,
    hasOlder,
    olderUnread,
    list: computed(() => found.value ?? latest.value),
    isSearching: computed(() => found.value !== undefined),
    reload,
    type,
    leaveSearch,
    forgetSearch,
    markRead,
    clear,
  }
}
