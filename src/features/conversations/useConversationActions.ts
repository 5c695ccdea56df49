import { computed, reactive, ref } from 'vue'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { showToast } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { deleteRow, deleteRows, pinConversation, unpinConversation } from './changes'
import { type Conversation, idOf, isNotice, nameOf, type Row, type RowId } from './conversation'

interface Hands {
  /** The rows as they stand on the screen. */
  list(): Row[]
  /** One has moved to the top, or back to its place. */
  onPinned(): unknown
  onDeleted(ids: RowId[]): unknown
  /** Reads the rows as the service has them. */
  readAgain(): Promise<unknown>
}

/**
 * What can be done with the rows of a list of conversations and notices: open, pin, delete one or many.
 * All of it is kept by the rows' ids, so that the list may be read again at any moment.
 */
export function useConversationActions({ list, onPinned, onDeleted, readAgain }: Hands) {
  /** Whose menu is open. */
  const prompted = ref<RowId>()
  const isSelecting = ref(false)
  const selected = ref(new Set<RowId>())
  /** What the question on the screen is about. */
  const doomed = ref<RowId | 'selected'>()

  const selectedCount = computed(() => selected.value.size)
  const isAllSelected = computed(() => list().length > 0 && list().every((row) => selected.value.has(idOf(row))))

  const [open] = useOneAtATime((row: Row) => {
    if (isNotice(row)) return pages.push('pages/module_home/notice', { type: row.kind })
    const { mark_tid, mark_fid, mark_id, picture } = row
    introduce(mark_tid === $user.userinfo.id ? mark_fid : mark_tid, nameOf(row), picture)
    return pages.push('pages/module_utterance/chat', { param: `/chat/${mark_tid}/${mark_fid}/${mark_id}` })
  })

  function tap(row: Row) {
    if (isSelecting.value) toggle(idOf(row))
    else if (prompted.value === undefined) open(row)
  }

  function toggle(id: RowId) {
    if (!selected.value.delete(id)) selected.value.add(id)
  }

  function selectAll() {
    selected.value = new Set(isAllSelected.value ? [] : list().map(idOf))
  }

  function openPrompt(row: Row) {
    if (!isSelecting.value) prompted.value = idOf(row)
  }

  function closePrompt() {
    prompted.value = undefined
  }

  /** Pins the row or lets it go. After a failure its menu is still there for another try. */
  const [togglePin, isPinning] = useOneAtATime(async ({ mark_id, top }: Conversation) => {
    if (!(await (top ? unpinConversation : pinConversation)(mark_id))) return
    if (prompted.value === mark_id) closePrompt()
    showToast(top ? '取消成功' : '置顶成功', { icon: 'success' })
    onPinned()
  })

  function askToDelete(row: Row) {
    reset()
    doomed.value = idOf(row)
  }

  function startBatch() {
    reset()
    isSelecting.value = true
  }

  function askToDeleteSelected() {
    if (selected.value.size) doomed.value = 'selected'
    else showToast('请选择聊天列表')
  }

  const [confirmDelete, isDeleting] = useOneAtATime(async () => {
    const target = doomed.value
    if (target === undefined) return
    const ids = target === 'selected' ? [...selected.value] : [target]
    const reply = await (target === 'selected' ? deleteRows(ids) : deleteRow(target))
    // Only the answer may have been lost, or they have been deleted on another phone.
    const isKnown = !reply && (await areGone(ids))
    if (!isKnown && !hasSucceeded(reply)) return
    reset()
    showToast(reply ? reply.msg : '删除成功', { icon: 'success' })
    onDeleted(ids)
  })
  async function areGone(ids: RowId[]) {
    await readAgain()
    return $user.token !== '' && !list().some((row) => ids.includes(idOf(row)))
  }

  /** Everything as when the list is seen for the first time. */
  function reset() {
    closePrompt()
    doomed.value = undefined
    isSelecting.value = false
    selected.value = new Set()
  }

  /** A step back: ends what is open, the uppermost first. False when there is nothing. */
  function dismiss() {
    if (doomed.value !== undefined) doomed.value = undefined
    else if (prompted.value !== undefined) closePrompt()
    else if (isSelecting.value) reset()
    else return false
    return true
  }

  return reactive({
    prompted,
    isSelecting,
    selected,
    selectedCount,
    isAllSelected,
    doomed,
    isPinning,
    isDeleting,
    tap,
    selectAll,
    openPrompt,
    closePrompt,
    togglePin,
    askToDelete,
    startBatch,
    askToDeleteSelected,
    confirmDelete,
    reset,
    dismiss,
  })
}
