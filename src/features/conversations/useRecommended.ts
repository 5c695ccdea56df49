import { computed, markRaw, reactive, ref, watch } from 'vue'
import { api } from '@/common/api'
import { InitialRequest } from '@/common/api/abortable'
import { type PagePath, TabIndex } from '@/common/routes'
import { $store } from '@/common/store'
import { together } from '@/common/use/together'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import { useTabPage } from '@/features/tabs/useTabPage'
import { onBack, onLoad, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'
import { tabs } from '@/platform/pages/tabs'
import { storage } from '@/platform/storage'
import { readAllMessages } from './changes'
import { useConversationActions } from './useConversationActions'
import { useConversations } from './useConversations'

/** Where a back leads: to the tab that opened the messages. */
const openers: Record<string, PagePath> = {
  mind: 'pages/mind/mind',
  utterance: 'pages/utterance/utterance',
  my: 'pages/my/my',
}

/** The messages tab: whom one talks with, and what waits to be read. */
export function useRecommended() {
  const page = usePage()
  const { listen } = usePageScope()
  const isSignedIn = computed(() => $user.token !== '')
  const conversations = useConversations()
  const actions = useConversationActions({
    list: () => conversations.list.value,
    onPinned: conversations.reload,
    onDeleted: start,
  })
  /** Unread messages in all. */
  const unreadCount = ref(0)
  /** Answers to older questions do not count. */
  let counted = 0
  const isAskingToReadAll = ref(false)
  /** What "一键已读" marks as read. */
  const readsMessages = ref(true)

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

  onLoad(() => void $user.loginModal())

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
      counted++
      conversations.clear()
      actions.reset()
      unreadCount.value = 0
    },
    { flush: 'sync' },
  )
  for (const event of ['sockMessageCount', 'pagesPushNewUser', 'module_utterance_chat_recommended'] as const) {
    listen(event, whileOnTop(start))
  }
  listen('conversationRead', ({ mark_id }) => {
    conversations.markRead(mark_id)
    whileOnTop(start)()
  })
  // What came while the connection was down is told by nobody.
  watch(() => $store.client_id, whileOnTop(load))

  function whileOnTop(run: () => unknown) {
    return () => {
      if (page.isTop() && $user.isConnected) run()
    }
  }

  /** A show and a pull count what the tab bar shows by themselves. */
  async function load() {
    if ($user.token) await Promise.all([getCounts(), conversations.reload()])
  }

  async function start() {
    await Promise.all([$user.getNoMessageCount(), load()])
  }

  const getCounts = together(async () => {
    const own = ++counted
    const reply = await InitialRequest(api.POSTCOUNT, {}, { msg_sun: 'count' })
    if (reply?.data && own === counted) unreadCount.value = reply.data.msg_sun
  })

  /** Shows all as read at once; whatever the service makes of it is read again. */
  const [readAll, isReading] = useOneAtATime(async () => {
    if (!readsMessages.value) return
    counted++
    unreadCount.value = 0
    tabs.setBadge(TabIndex.Messages, '')
    conversations.markRead()
    if (await readAllMessages()) isAskingToReadAll.value = false
    await start()
  })

  return reactive({
    ...conversations,
    tab: markRaw(tab),
    actions,
    isSignedIn,
    unreadCount,
    isAskingToReadAll,
    readsMessages,
    isReading,
    readAll,
    openHistory: () => pages.push('pages/module_utterance/history'),
  })
}
