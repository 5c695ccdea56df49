import { computed, reactive, watchEffect } from 'vue'
import { leavePage } from '@/common/use/leavePage'
import { $user } from '@/common/user'
import type { ChatMessage } from '@/features/chat/message'
import type { Ticks } from '@/features/chat/surface'
import { useTranscript } from '@/features/chat/useTranscript'
import { events } from '@/platform/events'
import { showToast } from '@/platform/messages'
import { onUnload, usePage } from '@/platform/pages/page'

/** The messages of a reported conversation, to choose those that prove something. */
export function useEvidence() {
  const page = usePage()
  const { room, state, load, entries, older } = useTranscript()
  const chosen = reactive(new Set<ChatMessage['mid']>())

  const messages = computed(() => entries.filter(({ sub_type }) => sub_type === 'message'))
  const isAllChosen = computed(() => messages.value.length > 0 && messages.value.every(({ mid }) => chosen.has(mid)))

  const partnerBefore = $user.CurrentToUser
  watchEffect(() => {
    const { id, nickname, headimg } = room.to_userinfo
    if (!id) return
    page.title.value = `${nickname}咨询室-Velqa`
    $user.CurrentToUser = { userid: id, username: nickname, userpic: headimg }
  })
  onUnload(() => {
    $user.CurrentToUser = partnerBefore
  })

  const ticks: Ticks = {
    has: ({ mid }) => chosen.has(mid),
    toggle({ mid }) {
      if (!chosen.delete(mid)) chosen.add(mid)
    },
  }

  function toggleAll() {
    if (isAllChosen.value) chosen.clear()
    else for (const { mid } of messages.value) chosen.add(mid)
  }

  async function handOver() {
    const evidence = messages.value.filter(ticks.has)
    if (!evidence.length) return showToast('请选择至少一条聊天记录!')
    await leavePage()
    // After a reload the form is built, and can hear of them, only now.
    events.emit('reporChat', evidence)
  }

  return reactive({
    room,
    state,
    load,
    entries,
    older,
    ticks,
    count: computed(() => chosen.size),
    isAllChosen,
    toggleAll,
    reset: () => chosen.clear(),
    handOver,
  })
}
