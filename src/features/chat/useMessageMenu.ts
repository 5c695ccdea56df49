import { computed, reactive, ref, shallowRef } from 'vue'
import { closeAtBack } from '@/common/use/closeAtBack'
import type { IconName } from '@/components/Icon'
import { openReport } from '@/features/reports/openReport'
import { copyText } from '@/platform/device/clipboard'
import { showToast } from '@/platform/messages'
import { toPlainText } from '@/platform/view/richText'
import { isText } from './kinds'
import type { ChatMessage } from './message'

/** The finger that opened the menu comes off again: that is no tap beside it. */
const GUARD_MS = 1000

export interface MenuEntry {
  name: string
  icon: IconName
  run(): unknown
}

/** What is offered beside a message after a long press. */
export function useMessageMenu(offer: (message: ChatMessage) => (MenuEntry | false)[]) {
  const pressedMessage = shallowRef<ChatMessage>()
  /** Where the pressed bubble stands on the screen. */
  const bubble = shallowRef<DOMRect>()
  const isGuarded = ref(false)
  let guard: ReturnType<typeof setTimeout> | undefined

  const close = () => (pressedMessage.value = undefined)
  closeAtBack(pressedMessage, undefined)

  return reactive({
    pressedMessage,
    bubble,
    // There is nothing to do with a message that its author takes back meanwhile.
    isMenuOpen: computed(() => pressedMessage.value !== undefined && !pressedMessage.value.withdrawal_status),
    menuEntries: computed(() => {
      const message = pressedMessage.value
      return message ? offer(message).filter((entry) => entry !== false) : []
    }),

    openMenu(message: ChatMessage, place: DOMRect) {
      pressedMessage.value = message
      bubble.value = place
      isGuarded.value = true
      clearTimeout(guard)
      guard = setTimeout(() => (isGuarded.value = false), GUARD_MS)
    },

    close,

    /** A tap or a scroll elsewhere. */
    closeMenu() {
      if (!isGuarded.value) close()
    },
  })
}

export type MessageMenu = ReturnType<typeof useMessageMenu>

export const copyEntry = (message: ChatMessage, close: () => void): MenuEntry | false =>
  isText(message) && {
    name: '复制',
    icon: 'copy',
    async run() {
      close()
      if (await copyText(toPlainText(message.content))) showToast('已复制', { duration: 1000 })
    },
  }

interface Talk {
  mark_id: string
  to_userinfo: { id: number; identity_id: number }
}

/** After a mere call there is no message to prove anything with: then the partner is reported, not the talk. */
export const reportPartner = ({ mark_id, to_userinfo: { id, identity_id } }: Talk, isSilent = false) =>
  isSilent
    ? openReport(identity_id ? 'listener' : 'user', { uid: id })
    : openReport('conversation', { uid: id, content: mark_id })

export const reportEntry = (message: ChatMessage, room: Talk, close: () => void): MenuEntry | false =>
  !message.isMy && {
    name: '举报',
    icon: 'warning',
    run() {
      close()
      reportPartner(room)
    },
  }
