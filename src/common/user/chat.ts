import { api } from '@/common/api'
import { type Shaped, shape } from '@/common/api/shape'
import { loginModal } from './account'
import { session } from './state'
import { whileSignedIn } from './whileSignedIn'

/** Whether the person may write to somebody; the reply's `url` leads to the chat. */
export async function chatVerify(userId: number | string, channel: number | '' = '') {
  if (!(await loginModal())) return
  return api.GETCHATMARKVERIFY({ tid: session.userinfo.id, fid: userId, channel }, { url: 'text' })
}

/** The partner in a conversation, with what the own person has noted and what the service tells about them. */
const ChatPartner = shape({
  id: 'id',
  nickname: 'text',
  headimg: 'text',
  /** 0 user, 1 listener, 2 counsellor. */
  identity_id: 'count',
  /** What a user wants solved, and in their own words. */
  tag: [{ name: 'text' }],
  question: 'text?',
  note: { title: 'text' },
  sock_online: 'number',
  active_tip: 'text?',
  /** The own record as this conversation sees it. */
  my_info: { id: 'id', nickname: 'text', headimg: 'text', identity_id: 'count', reduce_chat: 'number' },
})
export type ChatPartner = Shaped<typeof ChatPartner>

/** Both people of a conversation. */
export async function getChatUserInfo(conversationId: number | string) {
  const reply = await api.POSTCHATUSERINFOV({ mark_id: conversationId }, ChatPartner)
  return reply?.data
}

/** What a listener should know about their points: a text, false when there is nothing. */
export async function getintegralPop() {
  if (!session.token) return
  const reply = await whileSignedIn(api.POSTMYNOTICE({}, { teacher_integral: 'text' }))
  if (!reply?.data) return
  return reply.data.teacher_integral || false
}
