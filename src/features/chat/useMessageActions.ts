import { computed, reactive, ref, shallowRef } from 'vue'
import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import type { IconName } from '@/components/Icon'
import { copyText } from '@/platform/device/clipboard'
import { showModal, showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { toPlainText } from '@/platform/view/richText'
import { type ChatMessage, canRecall, isText, Kind } from './message'
import type { MessageList } from './messageList'
import type { Room } from './room'
import type { useComposer } from './useComposer'

/** The finger that opened the menu comes off again: that is no tap beside it. */
const GUARD_MS = 1000
/** Where somebody is reported from, as the service counts it. */
const CHAT_SCENE = 10

interface MenuEntry {
  name: string
  icon: IconName
  run(): unknown
}

interface Hands {
  list: MessageList
  composer: Pick<ReturnType<typeof useComposer>, 'text_inp' | 'quoterow' | 'quoteshow' | 'isVoice'>
  getMsgList(): Promise<void>
}

/** What the reader can do with one message, offered beside it after a long press, and with all of them. */
export function useMessageActions(room: Room, { list, composer, getMsgList }: Hands) {
  const editrow = shallowRef<ChatMessage>()
  /** Where the pressed bubble stands on the screen. */
  const bubble = shallowRef<DOMRect>()
  const isGuarded = ref(false)
  let guard: ReturnType<typeof setTimeout> | undefined

  const editboxlist = computed((): MenuEntry[] => {
    const message = editrow.value
    if (!message) return []
    const entries: (MenuEntry | false)[] = [
      isText(message) && { name: '复制', icon: 'copy', run: () => copy(message) },
      canRecall(message) && { name: '撤回', icon: 'undo', run: () => recall(message) },
      !message.isPending && { name: '引用', icon: 'quote', run: () => quote(message) },
      !message.isMy && { name: '举报', icon: 'warning', run: openReporDetails },
    ]
    return entries.filter((entry) => entry !== false)
  })

  function longclick(message: ChatMessage, place: DOMRect) {
    editrow.value = message
    bubble.value = place
    isGuarded.value = true
    clearTimeout(guard)
    guard = setTimeout(() => (isGuarded.value = false), GUARD_MS)
  }

  const close = () => (editrow.value = undefined)

  /** A tap or a scroll elsewhere. */
  function editboxhide() {
    if (!isGuarded.value) close()
  }

  async function copy(message: ChatMessage) {
    close()
    if (await copyText(toPlainText(message.content))) showToast('已复制', { duration: 1000 })
  }

  /** The menu stays open until it has worked. */
  async function recall({ mid }: ChatMessage) {
    if (!hasSucceeded(await api.POSTWITHDRAW({ id: mid }))) return
    if (editrow.value?.mid === mid) close()
    list.recall(mid)
  }

  function quote(message: ChatMessage) {
    composer.quoterow = message
    composer.quoteshow = true
    composer.isVoice = false
    close()
  }

  function openReporDetails() {
    close()
    const query = { id: room.to_userinfo.id, scene_id: CHAT_SCENE, content_id: room.mark_id }
    pages.push('pages/module_my/reportingCenter/repordetails', query)
  }

  /** An own recalled text returns to the input, before what stands there. */
  function reditclick(message: ChatMessage) {
    composer.text_inp = [toPlainText(message.content), composer.text_inp].filter(Boolean).join('\n')
    composer.isVoice = false
    const quote = message.quote_content
    if (message.type !== Kind.Quote || !quote?.content) return
    const quoted = list.entries.find(({ mid }) => mid && mid === quote.mid)
    composer.quoterow = quoted ?? ({ ...message, ...quote, withdrawal_status: 0 } as ChatMessage)
    composer.quoteshow = true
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
    await getMsgList()
  }

  return reactive({
    editrow,
    bubble,
    // There is nothing to do with a message that its author takes back meanwhile.
    editboxshow: computed(() => editrow.value !== undefined && !editrow.value.withdrawal_status),
    editboxlist,
    longclick,
    editboxhide,
    reditclick,
    openReporDetails,
    clearAll,
  })
}
