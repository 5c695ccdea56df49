import { reactive } from 'vue'
import { api } from '@/common/api'
import { usePageLoad } from '@/common/use/usePageLoad'
import { $user } from '@/common/user'
import type { ChatPartner } from '@/common/user/chat'
import { usePage } from '@/platform/pages/page'
import { SavedMessage, type Speaker } from './message'
import { createMessageList } from './messageList'
import { PAGE_LENGTH, useOlderMessages } from './olderMessages'
import { readPath } from './path'

/**
 * The conversation that the page's `param` names, to read back in. Nothing is sent, marked as read or heard of here.
 * `fields` go along with each request.
 */
export function useTranscript(fields?: { is_history: 1 }) {
  const mark_id =
    readPath(
      usePage<'pages/module_utterance/chatHistory' | 'pages/module_my/reportingCenter/reporChat'>().query.param ?? '',
    )[4] ?? ''
  const room = reactive({
    mark_id,
    userinfo: nobody(),
    to_userinfo: { ...nobody(), identity_id: 0 } as Speaker & Pick<ChatPartner, 'identity_id'>,
  })
  const list = createMessageList(() => ({ me: room.userinfo, partner: room.to_userinfo }))
  const older = useOlderMessages(list, fetchPage)

  async function fetchPage(page: number) {
    const { token } = $user
    const reply = await api.POSTCHATGETLISTS({ mark_id, page, limit: PAGE_LENGTH, ...fields }, { list: [SavedMessage] })
    const messages = reply?.data?.list
    return token === $user.token ? messages : undefined
  }

  const { state, load } = usePageLoad(
    async () => {
      if (!mark_id) return
      list.clear()
      older.reset()
      const { id = 0, nickname = '', headimg = '' } = $user.userinfo
      room.userinfo = { id, nickname, headimg }
      const [record] = await Promise.all([$user.getChatUserInfo(mark_id), older.more()])
      if (!record || older.state === 'failed') return
      room.userinfo = record.my_info ?? room.userinfo
      room.to_userinfo = record
      return true
    },
    { needsLogin: true },
  )

  return { room, state, load, entries: list.entries, older }
}

const nobody = (): Speaker => ({ id: 0, nickname: '', headimg: '' })
