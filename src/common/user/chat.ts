import { api } from '@/common/api'
import { loginModal } from './account'
import { session } from './state'
import { whileSignedIn } from './whileSignedIn'

/** Whether the person may write to somebody; the reply's `url` leads to the chat. */
export async function chatVerify(userId: number | string, channel: number | '' = '') {
  if (!(await loginModal())) return
  return api.GETCHATMARKVERIFY({ tid: session.userinfo.id, fid: userId, channel })
}

/** Both people of a conversation. */
export async function getChatUserInfo(conversationId: number | string) {
  const reply = await api.POSTCHATUSERINFOV({ mark_id: conversationId })
  return reply && reply.data
}

/** What a listener should know about their points: a text, false when there is nothing. */
export async function getintegralPop() {
  if (!session.token) return
  const reply = await whileSignedIn(api.POSTMYNOTICE())
  if (!reply || !reply.data) return
  return reply.data.teacher_integral || false
}
