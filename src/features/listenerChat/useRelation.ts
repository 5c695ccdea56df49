import { api } from '@/common/api'
import { hasSucceeded } from '@/common/api/success'
import { useOneAtATime } from '@/common/use/useOneAtATime'
import { showToast } from '@/platform/messages'
import type { ChatRoom } from './useConversation'

/** Changes what the person is to their partner. How it stands is part of the conversation's record, for all who show it. */
export function useRelation(room: ChatRoom) {
  const [toggleFollow] = useOneAtATime(async () => {
    const { chatMarkData: record, to_userinfo, userinfo } = room
    const follows = !record.is_follow
    const fields = { fans_id: to_userinfo.id, tid: userinfo.id, status: follows ? 1 : 0 } as const
    if (!hasSucceeded(await api.POSTFOLLOWLISTENERLIST(fields))) return
    // The record may have been read anew meanwhile.
    if (to_userinfo.id === room.to_userinfo.id) room.chatMarkData.is_follow = follows
    showToast(follows ? '关注成功' : '取消成功', { icon: 'success' })
  })

  return { toggleFollow }
}
