import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import type { IconName } from '@/components/Icon'
import { openReport } from '@/features/reports/openReport'
import { copyText } from '@/platform/device/clipboard'
import { showModal, showToast } from '@/platform/messages'
import { toPlainText } from '@/platform/view/richText'
import { type ChatMessage, canRecall, isText, Kind } from './message'
import type { MessageList } from './messageList'
import type { Room } from './room'
import type { useComposer } from './useComposer'

/** The finger that opened the menu comes off again: that is no tap beside it. */
const GUARD_MS = 1000

interface MenuEntry {
  name: string
  icon: IconName
  run(): unknown
}

interface Hands {
  list: MessageList
  composer: Pick<ReturnType<typeof useComposer>, 'draftText' | 'quotedMessage' | 'isQuoting' | 'isVoice'>
  readChanges(): Promise<void>
}

/** What the reader can do with one message, offered beside it after a long press, and with all of them. */
export function useMessageActions(room: Room, { list, composer, readChanges }: Hands) {
  const pressedMessage = shallowRef<ChatMessage>()
  /** Where the pressed bubble stands on the screen. */
  const bubble = shallowRef<DOMRect>()
  const isGuarded = ref(false)
  let guard: ReturnType<typeof setTimeout> | undefined

  const menuEntries = computed((): MenuEntry[] => {
    const message = pressedMessage.value
    if (!message) return []
    const entries: (MenuEntry | false)[] = [
      isText(message) && { name: '复制', icon: 'copy', run: () => copy(message) },
      canRecall(message) && { name: '撤回', icon: 'undo', run: () => recall(message) },
      !message.isPending && { name: '引用', icon: 'quote', run: () => quote(message) },
      !message.isMy && { name: '举报', icon: 'warning', run: report },
    ]
    return entries.filter((entry) => entry !== false)
  })

  function openMenu(message: ChatMessage, place: DOMRect) {
    pressedMessage.value = message
    bubble.value = place
    isGuarded.value = true
    clearTimeout(guard)
    guard = setTimeout(() => (isGuarded.value = false), GUARD_MS)
  }

  const close = () => (pressedMessage.value = undefined)

  /** A tap or a scroll elsewhere. */
  function closeMenu() {
    if (!isGuarded.value) close()
  }

  async function copy(message: ChatMessage) {
    close()
    if (await copyText(toPlainText(message.content))) showToast('已复制', { duration: 1000 })
  }

  /** The menu stays open until it has worked. */
  async function recall({ mid }: ChatMessage) {
    if (!hasSucceeded(await api.POSTWITHDRAW({ id: mid }))) return
    if (pressedMessage.value?.mid === mid) close()
    list.recall(mid)
  }

  function quote(message: ChatMessage) {
    composer.quotedMessage = message
    composer.isQuoting = true
    composer.isVoice = false
    close()
  }

  function report() {
    close()
    openReport('conversation', { uid: room.to_userinfo.id, content: room.mark_id })
  }

  /** An own recalled text returns to the input, before what stands there. */
  function editAgain(message: ChatMessage) {
    composer.draftText = [toPlainText(message.content), composer.draftText].filter(Boolean).join('\n')
    composer.isVoice = false
    const quote = message.quote_content
    if (message.type !== Kind.Quote || !quote?.content) return
    const quoted = list.entries.find(({ mid }) => mid && mid === quote.mid)
    composer.quotedMessage = quoted ?? ({ ...message, ...quote, withdrawal_status: 0 } as ChatMessage)
    composer.isQuoting = true
  }

  /** A failure leaves the question open. */
  async function clearAll(): Promise<void> {
    if (!room.mark_id) return
    const content = '删除聊天记录，包括聊天中的文字、图片、语音等内容'
    if (!(await showModal({ title: '温馨提示', content, confirmText: '清空' }))) return
    const reply = await api.POSTCHATIMMARKDEL({ mark_id: room.mark_id })
    if (reply?.code !== 1) return clearAll()
    showToast('清空成功', { icon: 'success' })
    list.clear()
    await readChanges()
  }

  return reactive({
    pressedMessage,
    bubble,
    // There is nothing to do with a message that its author takes back meanwhile.
    isMenuOpen: computed(() => pressedMessage.value !== undefined && !pressedMessage.value.withdrawal_status),
    menuEntries,
    openMenu,
    closeMenu,
    editAgain,
    report,
    clearAll,
  })
}
