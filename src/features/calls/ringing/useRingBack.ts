import { reactive, ref } from 'vue'
import { usePageScope } from '@/common/use/usePageScope'
import { $user } from '@/common/user'
import type { ChatPartner } from '@/common/user/chat'
import { onLoad, onReady, usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const RING_MS = 5000

/** A call that only rings: nobody is called, and nothing is paid. */
export function useRingBack() {
  const page = usePage()
  const scope = usePageScope()
  const partner = ref<ChatPartner>()
  const isOn = reactive({ microphone: false, loudspeaker: false })
  let hasLeft = false

  onLoad(async ({ mark_id = '' }) => {
    partner.value = await $user.getChatUserInfo(mark_id)
  })

  onReady(() => {
    $user.onRoomPlay(1)
    scope.timeout(leave, RING_MS)
  })
  scope.own($user.stopRoomPlay)

  /** Once: a second tap, or the end of the ring, would also close the chat. */
  function leave() {
    if (hasLeft || !page.isTop()) return
    hasLeft = true
    if (pages.stack.length > 1) pages.back()
    else pages.switchTab('pages/recommended/recommended')
  }

  return { partner, isOn, leave }
}
