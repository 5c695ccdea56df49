import { reactive } from 'vue'
import { $user } from '@/common/user'
import type { ChatPartner } from '@/common/user/chat'
import { recall } from './introduction'
import type { Room } from './room'

export type OpenRoom = Room & { to_userinfo: ChatPartner }

/** The conversation on a page. `createMore` gives what is known of it beyond the two people, as long as nothing is. */
export function useRoom<More extends object>(createMore: () => More) {
  const createRoom = () => ({
    mark_id: '',
    userinfo: ownSpeaker(),
    to_userinfo: { id: 0, nickname: '', headimg: '', identity_id: 0 },
    ...createMore(),
  })
  const room = reactive(createRoom()) as OpenRoom & More

  /** The two ids stand in the conversation's path, so that messages need not wait for names. */
  function enter(mark_id: string, ids: number[]) {
    const partner = ids.find((id) => id !== $user.userinfo.id)
    if (mark_id !== room.mark_id) Object.assign(room, createRoom(), { mark_id })
    if (partner && partner !== room.to_userinfo.id)
      room.to_userinfo = { id: partner, ...recall(partner), identity_id: 0 }
  }

  /** False when the service refuses the conversation, and has said why. */
  async function loadPartner() {
    const record = await $user.getChatUserInfo(room.mark_id)
    if (!record) return false
    const { my_info, ...partner } = record
    room.userinfo = { ...room.userinfo, ...my_info }
    room.to_userinfo = partner
    return true
  }

  return { room, enter, loadPartner }
}

function ownSpeaker(): Room['userinfo'] {
  const { id = 0, nickname = '', headimg = '', identity_id = 0 } = $user.userinfo
  return { id, nickname, headimg, identity_id }
}
