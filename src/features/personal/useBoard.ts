import { reactive, ref } from 'vue'
import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { hasSucceeded } from '@/common/api/success'
import { useForm } from '@/common/use/useForm'
import { useLeaveLater } from '@/common/use/useLeaveLater'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import { introduce } from '@/features/chat/introduction'
import { openChat } from '@/features/chat/openChat'
import { showToast } from '@/platform/messages'
import { usePage } from '@/platform/pages/page'
import { pages } from '@/platform/pages/stack'

const BoardMessage = shape({
  /** The writer. */
  id: 'id',
  name: 'text',
  img: 'text',
  create_time: 'text',
  text: 'text',
  /** What the viewer may do: write to the writer, and delete it. */
  showchat: 'flag',
  showdelete: 'flag',
  leav_id: 'id',
})
type BoardMessage = Shaped<typeof BoardMessage>

export const MOST_LETTERS = 500

/** What people have left for a listener, where all can read it. */
export function useBoard() {
  const { id = 0 } = usePage().query
  const list = ref<BoardMessage[]>([])
  /** On their way out: what the service still has of them is not shown again. */
  const leaving = reactive(new Set<number>())

  const { state, load } = usePageLoad(
    async () => {
      const reply = await api.POSTPERSONALMESSAGE({ uid: id }, { data: [BoardMessage] })
      if (!reply?.data?.data) return false
      list.value = reply.data.data
      return true
    },
    { isLive: true },
  )

  return reactive({
    ...{ id, state, load, list, leaving },

    talk({ id, name, img }: BoardMessage) {
      introduce(id, name, img)
      return openChat(id)
    },

    /** It leaves at once, and comes back when the service keeps it. */
    async remove({ leav_id }: BoardMessage) {
      if (!(await $user.loginModal())) return
      leaving.add(leav_id)
      const reply = await api.POSTMESSAGEDETELE({ id: leav_id })
      if (hasSucceeded(reply)) {
        list.value = list.value.filter((message) => message.leav_id !== leav_id)
        showToast(reply.msg, { icon: 'success' })
      } else await load()
      leaving.delete(leav_id)
    },
  })
}

/** Writes a message for the board of a listener. */
export function useBoardForm() {
  const { id } = usePage().query
  const leaveLater = useLeaveLater()
  const written = reactive({ content: '' })

  return useForm({
    fields: written,
    draft: `board_${id}`,
    checks: () => [
      [Number(id), 'content', '倾听师数据错误'],
      [written.content, 'content', '请输入留言内容'],
    ],
    // As it was typed, with its blanks.
    send: () => api.POSTMESSAGEADD({ uid: id, ...written }),
    async onTaken({ msg }) {
      showToast(msg, { icon: 'success' })
      await leaveLater(() => pages.back())
    },
  })
}
