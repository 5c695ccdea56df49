import { computed, reactive } from 'vue'
import { $user } from '@/common/user'
import { drawnAs, historyLook } from '@/features/chat/look'
import { copyEntry, reportEntry, useMessageMenu } from '@/features/chat/useMessageMenu'
import { useTranscript } from '@/features/chat/useTranscript'
import { onScroll } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

/** What two people have said, the newest first. */
export function useChatHistory() {
  const { room, state, load, entries, older } = useTranscript({ is_history: 1 })
  const items = computed(() => entries.filter((entry) => drawnAs(entry, historyLook)).reverse())

  /** A page may hold nothing that is shown here: the next one follows. */
  async function more() {
    const before = items.value.length
    do await older.more()
    while (older.state === 'ready' && items.value.length === before)
  }

  const menu = useMessageMenu((message) => [copyEntry(message, menu.close), reportEntry(message, room, menu.close)])
  onScroll(menu.closeMenu)

  return {
    room,
    state,
    load,
    list: reactive({ items, state: computed(() => older.state), more, refresh: load, update: load }),
    menu,

    openPartner() {
      const auth = $user.userinfo.identity_id ? 0 : 1
      pages.push('pages/module_my/personal', { id: room.to_userinfo.id, auth })
    },
  }
}
