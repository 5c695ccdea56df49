import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { toldOrNone, useApplyOnce } from '@/common/use/useApplyOnce'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { openChat } from '@/features/chat/openChat'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'

const BoardMessage = shape({
  /** The writer. */
  id: 'id',
  name: 'text',
  img: 'text',
  create_time: 'text',
  text: 'kept',
  /** What the viewer may do: write to the writer, and delete it. */
  showchat: 'flag',
  showdelete: 'flag',
  leav_id: 'id',
})
type BoardMessage = Shaped<typeof BoardMessage>

export const MOST_LETTERS = 500

/** Before the first message the service may refuse to tell of any. */
async function readBoard(uid: string | 0) {
  const reply = await api.POSTPERSONALMESSAGE({ uid }, { data: [BoardMessage] })
  return { reply, messages: reply?.data && (reply.data.data ?? []) }
}

/** What people have left for a listener, where all can read it. */
export function useMessageBoard() {
  const { id = 0 } = usePage<'pages/module_home/message' | 'pages/module_home/message_add'>().query
  const list = ref<BoardMessage[]>([])
  /** Messages that are being deleted: they stay hidden, although the service still sends them. */
  const leaving = reactive(new Set<number>())

  const { state, load } = usePageLoad(
    async () => {
      const { reply, messages } = await readBoard(id)
      if (messages) list.value = messages
      return reply !== null
    },
    { isLive: true },
  )

  return reactive({
    ...{ id, state, load, list, leaving },

    talk({ id, name, img }: BoardMessage) {
      introduce(id, name, img)
      return openChat(id)
    },

    /** Hides the message at once, and shows it again if the service has not deleted it. */
    async remove({ leav_id }: BoardMessage) {
      if (!(await $user.loginModal())) return
      leaving.add(leav_id)
      const reply = await api.POSTMESSAGEDETELE({ id: leav_id })
      if (hasSucceeded(reply)) {
        list.value = list.value.filter((message) => message.leav_id !== leav_id)
        showToast(reply.msg || '删除成功', { icon: 'success' })
      }
      await load()
      leaving.delete(leav_id)
    },
  })
}

/** Writes a message for the board of a listener. */
export function useBoardForm() {
  const { id = '' } = usePage<'pages/module_home/message' | 'pages/module_home/message_add'>().query
  const written = reactive({ content: '' })
  const leaveLater = useLeaveLater()
  const { apply } = useApplyOnce({
    name: `board_${id}`,
    // After a lost answer the number of own messages tells whether the new one has arrived.
    async count(before) {
      const { reply, messages } = await readBoard(id)
      return toldOrNone(reply, messages?.filter((message) => message.id === $user.userinfo.id).length, before)
    },
    // As it was typed, with its blanks.
    send: () => api.POSTMESSAGEADD({ uid: id, ...written }),
  })

  return useForm({
    fields: written,
    draft: `board_${id}`,
    checks: () => [
      [Number(id), 'content', '倾听师数据错误'],
      [written.content, 'content', '请输入留言内容'],
    ],
    send: apply,
    async onTaken({ msg }) {
      showToast(msg || '留言成功', { icon: 'success' })
      await leaveLater()
    },
  })
}
