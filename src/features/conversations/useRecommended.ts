import { computed, markRaw, nextTick, reactive, ref, watch } from 'vue'
import { type PagePath, TabIndex } from '@/common/routes'
import { $store } from '@/common/store'
import { useCounts } from '@/common/use/useCounts'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { isKnown, useSummaries } from '@/features/notices/summary'
import { useTabPage } from '@/features/tabs/useTabPage'
import { useVisitors } from '@/features/visitors/useVisitors'
import { whenIdle } from '@/platform/idle'
import { onBack, onLoad, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { tabs } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { readAllMessages, readAllVisits } from './changes'
import type { Row } from './conversation'
import { stayAwake } from './stayAwake'
import { useConversationActions } from './useConversationActions'
import { useConversations } from './useConversations'

/** Where a back leads: to the tab that opened the messages. */
const openers: Record<string, PagePath> = {
  mind: 'pages/mind/mind',
  utterance: 'pages/utterance/utterance',
  my: 'pages/my/my',
}

/** The messages tab: whom one talks with, what the service has to say, and who has looked at one's profile. */
export function useRecommended() {
  const page = usePage()
  const { listen } = usePageScope()
  const isSignedIn = computed(() => $user.token !== '')
  const view = ref<'messages' | 'visitors'>('messages')
  const offsets = { messages: 0, visitors: 0 }
  const counts = useCounts()
  const conversations = useConversations()
  const { summaries, isSettled, ...notices } = useSummaries()
  const visitors = useVisitors()
  const state = computed(() => (isSettled.value ? conversations.state.value : 'loading'))
  const rows = computed<Row[]>(() => {
    if (conversations.isSearching.value) return conversations.list.value
    if (state.value === 'loading') return []
    const notices = state.value === 'failed' ? summaries.value.filter(isKnown) : summaries.value
    return [...notices, ...conversations.list.value]
  })
  const actions = useConversationActions({
    list: () => rows.value,
    onPinned: conversations.reload,
    onDeleted: start,
    readAgain: load,
  })
  const isAskingToReadAll = ref(false)
  /** What "一键已读" marks as read. */
  const reads = reactive({ messages: true, visits: true })

  const tab = useTabPage({
    tag: 'recomended',
    show() {
      isAskingToReadAll.value = false
      actions.reset()
      conversations.forgetSearch()
      $user.determineGetsystem()
      return load()
    },
    refresh() {
      actions.reset()
      return load()
    },
  })

  onLoad(async () => {
    if (await $user.loginModal()) whenIdle(stayAwake)
  })

  onBack(() => {
    if (isAskingToReadAll.value) isAskingToReadAll.value = false
    else if (!actions.dismiss()) {
      if ($user.isListener) return false
      pages.switchTab(openers[storage.get('openRecommended') ?? ''] ?? 'pages/home/home')
    }
    return true
  })

  watch(
    () => $user.userinfo.id,
    () => {
      for (const part of [counts, conversations, notices, visitors]) part.clear()
      actions.reset()
    },
    { flush: 'sync' },
  )
  for (const event of ['sockMessageCount', 'pagesPushNewUser', 'module_utterance_chat_recommended'] as const) {
    listen(event, whileOnTop(start))
  }
  listen('pagesPushNewUser', ({ type }) => {
    if (page.isTop() && type !== 'refresh') show('visitors')
  })
  listen('conversationRead', ({ mark_id }) => {
    conversations.markRead(mark_id)
    whileOnTop(start)()
  })
  // What came while the connection was down is told by nobody.
  watch(() => $store.client_id, whileOnTop(load))

  /** Each view is found again where it was left. */
  async function show(next: 'messages' | 'visitors') {
    offsets[view.value] = page.scrollTop()
    actions.reset()
    view.value = next
    await nextTick()
    page.scrollTo(offsets[next])
  }

  function whileOnTop(run: () => unknown) {
    return () => {
      if (page.isTop() && $user.isConnected) run()
    }
  }

  /** A show and a pull count what the tab bar shows by themselves. */
  async function load() {
    if (!$user.token) return
    await Promise.all([counts.read(), notices.reload(), conversations.reload(), visitors.reload()])
  }

  async function start() {
    await Promise.all([$user.getNoMessageCount(), load()])
  }

  /** Shows all as read at once; whatever the service makes of it is read again. */
  const [readAll, isReading] = useOneAtATime(async () => {
    const changes = [reads.messages && readAllMessages, reads.visits && readAllVisits].filter(
      (change) => change !== false,
    )
    if (!changes.length) return
    counts.clear()
    tabs.setBadge(TabIndex.Messages, '')
    conversations.markRead()
    notices.markRead()
    visitors.markSeen()
    const replies = await Promise.all(changes.map((change) => change()))
    if (replies.every(Boolean)) isAskingToReadAll.value = false
    await start()
  })

  return reactive({
    ...conversations,
    state,
    rows,
    view,
    show,
    counts,
    visitors,
    tab: markRaw(tab),
    actions,
    isSignedIn,
    isAskingToReadAll,
    reads,
    isReading,
    readAll,
  })
}
