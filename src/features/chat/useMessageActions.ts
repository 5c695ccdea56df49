import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { showModal, showToast } from '@/platform/messages'
import { toPlainText } from '@/platform/view/richText'
import { Kind } from './kinds'
import { type ChatMessage, canRecall } from './message'
import type { MessageList } from './messageList'
import type { Room } from './room'
import type { useComposer } from './useComposer'
import { copyEntry, reportEntry, reportPartner, useMessageMenu } from './useMessageMenu'

interface Hands {
  list: MessageList
  composer: Pick<ReturnType<typeof useComposer>, 'draftText' | 'quotedMessage' | 'isQuoting' | 'isVoice'>
  readChanges(): Promise<void>
  canReport?: boolean
}

/** What the reader can do with one message, offered beside it after a long press, and with all of them. */
export function useMessageActions(room: Room, { list, composer, readChanges, canReport = true }: Hands) {
  const menu = useMessageMenu((message) => [
    copyEntry(message, menu.close),
    canRecall(message) && { name: '撤回', icon: 'undo', run: () => recall(message) },
    !message.isPending && { name: '引用', icon: 'quote', run: () => quote(message) },
    canReport && reportEntry(message, room, menu.close),
  ])

  /** The menu stays open until it has worked. */
  async function recall({ mid }: ChatMessage) {
    // Only the answer may have been lost.
    if (!hasSucceeded(await api.POSTWITHDRAW({ id: mid }))) return readChanges()
    if (menu.pressedMessage?.mid === mid) menu.close()
    list.recall(mid)
  }

  function quote(message: ChatMessage) {
    composer.quotedMessage = message
    composer.isQuoting = true
    composer.isVoice = false
    menu.close()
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

  return Object.assign(menu, { editAgain, clearAll, report: () => reportPartner(room, list.isSilent()) })
}
